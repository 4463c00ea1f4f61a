/*
 * Shows the note from the schedule settings, cut to five lines with a button that unfolds it.
 * ScheduleNotice fetches the note and draws nothing without one. Notice lays the text out twice,
 * once cut and once whole but invisible, and compares the height of the whole one with the limit
 * to decide about the button.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { type AppTheme, Heading, Text, typography, useDynamicStyleSheet } from "../../../components";
import { t } from "../../../core/translator";
import { getCurrentModeInput } from "../../../graphql/client";
import { CARD_RADIUS } from "../../components/cardSheet";
import { LinkButton } from "../../components/LinkButton";
import { Bullhorn } from "../../pictures/Bullhorn";
import type { ScheduleNotice_online_Query } from "./__generated__/ScheduleNotice_online_Query.graphql";
import { useDashboardQuery } from "./useDashboardQuery";

const query = graphql`
  query ScheduleNotice_online_Query($mode: ModeInput!, $filter: SettingsFilter!) {
    settings(mode: $mode, filter: $filter) {
      id
      schedulingNote
    }
  }
`;

/**
 * Both the cut and the threshold for the button use this number, so the button appears just when
 * lines are hidden.
 */
const MAX_LINES_TO_DISPLAY = 5;
/** The part of the picture that the title must not cover. */
const HORN_WIDTH = 80;

/** What the managers want everybody to read, if there is anything. */
export const ScheduleNotice = () => {
  // The time is ignored, so the variables are usually equal from one poll to the next.
  // useDashboardQuery then refreshes the query instead of waiting for new variables.
  const { data } = useDashboardQuery<ScheduleNotice_online_Query>(query, () => ({
    filter: getCurrentModeInput(),
  }));
  const note = data?.settings?.schedulingNote;
  // An empty note counts as none. When the note goes away Notice unmounts, so a later one starts
  // folded again.
  return note ? <Notice note={note} /> : null;
};

const Notice = ({ note }: { readonly note: string }) => {
  const styles = useDynamicStyleSheet(sheet);
  const [isExpanded, setIsExpanded] = useState(false);
  // Zero until the first layout, so the button isn't there before the text has been measured.
  const [lines, setLines] = useState(0);
  // The measured copy is never cut, so the count stays the same when the note unfolds and "show
  // less" remains. Six lines of height 20 measure 120, which gives 6 and a button; five give 5 and
  // none. Rounding absorbs fractions of a pixel.
  const isLongEnoughToExpand = lines > MAX_LINES_TO_DISPLAY;
  return (
    <View style={styles.card}>
      <View style={styles.band}>
        <View style={styles.picture}>
          <Bullhorn />
        </View>
        <Heading level={2} variant="h5" style={styles.title}>
          {t("Schedule Notice")}
        </Heading>
      </View>
      <View style={styles.body}>
        <View>
          <Text numberOfLines={isExpanded ? undefined : MAX_LINES_TO_DISPLAY}>{note}</Text>
          {/* The whole text, unseen: its height tells how many lines the shortened one leaves out. */}
          <Text
            aria-hidden
            onLayout={({ nativeEvent }) =>
              setLines(Math.round(nativeEvent.layout.height / typography.body1.lineHeight))
            }
            style={styles.measured}
          >
            {note}
          </Text>
        </View>
        {isLongEnoughToExpand && (
          <LinkButton
            label={isExpanded ? t("show less") : t("show more")}
            onPress={() => setIsExpanded(!isExpanded)}
          />
        )}
      </View>
    </View>
  );
};

/**
 * `measured` is pinned left and right so that it wraps at the width of the visible text, and is
 * absolute so that it adds no height.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: { overflow: "hidden", borderWidth: 2, borderRadius: CARD_RADIUS, borderColor: colors.primary },
    band: {
      minHeight: 80,
      justifyContent: "center",
      overflow: "hidden",
      padding: 16,
      backgroundColor: colors.primary,
    },
    picture: { position: "absolute", top: 0, right: 0 },
    title: { marginRight: HORN_WIDTH, color: colors.textInverted },
    body: { padding: 16 },
    measured: { position: "absolute", left: 0, right: 0, opacity: 0, pointerEvents: "none" },
  });
