/*
 * Draws the top of the dashboard: a picture with the person's name, and below it two lines about
 * their shifts. Each render works out today and puts it into the query's filter, and the answer
 * goes through `getBannerMessages` to become the text. `useMinute` renders again as time passes,
 * which is how both the text and the filter keep up with the clock. Without an answer there is a
 * loader, or the reason with a button to try again.
 */
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { type AppTheme, Button, Heading, Loader, Text, useDynamicStyleSheet } from "../../../components";
import { useMinute } from "../../../components/useMinute";
import { getFullName } from "../../../core/text/names";
import { now } from "../../../core/time";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client";
import { selectAuthedPerson } from "../../../state/auth/personAuth";
import { Cook } from "../../pictures/Cook";
import { Counter } from "../../pictures/Counter";
import { SCENE } from "../../pictures/Scene";
import { Slope } from "../../pictures/Slope";
import type { BannerSection_online_Query } from "./__generated__/BannerSection_online_Query.graphql";
import { getBannerMessages } from "./bannerMessages";

const query = graphql`
  query BannerSection_online_Query($mode: ModeInput!, $filter: ScheduleShiftsFilter) {
    scheduleShifts(mode: $mode, filter: $filter) {
      id
      startTimestamp
      endTimestamp
    }
  }
`;

/** Greets the person, and tells what their day has for them. */
export const BannerSection = () => {
  const styles = useDynamicStyleSheet(sheet);
  const person = useSelector(selectAuthedPerson);
  // Counts down, and asks for the new day at midnight, on a screen that nobody touches.
  useMinute();
  // Cut to the day so that the filter stays equal from one minute's render to the next. With the
  // bare time its values would keep changing.
  const today = now().startOf("day");
  // Takes the shifts that touch today, including a night shift from yesterday: one from 10 PM to 6
  // AM has a start after yesterday's midnight and an end after today's. One from 2 PM to 10 PM
  // yesterday ends too early and is left out.
  const { data, loading, offline, retry } = useQuery<BannerSection_online_Query>(query, {
    filter: {
      includeAllLocations: true,
      includeUnpublished: false,
      isActive: true,
      personId: person.id,
      startingAfterTimestamp: today.subtract(1, "day").unix(),
      startingBeforeTimestamp: today.endOf("day").unix(),
      endingAfterTimestamp: today.unix(),
    },
  });
  // An empty list is still an answer and gets its messages, while a missing one leaves this empty.
  // Messages are checked before `loading` below, so they stay on screen during a later read.
  const messages = data?.scheduleShifts && getBannerMessages(data.scheduleShifts);
  return (
    <View>
      <View style={styles.band}>
        <View style={styles.picture}>
          <Cook />
          <Counter />
          <Text variant="subtitle2" numberOfLines={1} style={styles.name}>
            {getFullName(person)}
          </Text>
        </View>
        <Slope />
      </View>
      <View style={styles.message}>
        {messages ? (
          <>
            <Heading variant="h4" style={styles.text}>
              {messages.primary}
            </Heading>
            <Text variant="h6" style={[styles.text, styles.muted]}>
              {messages.secondary}
            </Text>
          </>
        ) : loading ? (
          <Loader />
        ) : (
          <>
            <Text variant="h6" style={[styles.text, styles.muted]}>
              {offline ? t("You're offline") : t("Unable to load the schedule.")}
            </Text>
            <Button asLink onPress={retry}>
              {t("Try again")}
            </Button>
          </>
        )}
      </View>
    </View>
  );
};

/**
 * The height of the picture follows from its width, up to the full size of the scene, and the
 * name's width is a share of it, so they shrink together. The least height of the message keeps
 * the page steadier when the loader gives way to text.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    band: { alignItems: "center", backgroundColor: colors.blue200 },
    picture: { width: "100%", maxWidth: SCENE.width, aspectRatio: SCENE.width / SCENE.height },
    name: { position: "absolute", top: 12, left: 16, maxWidth: "34%", color: colors.blue900 },
    message: { minHeight: 88, alignItems: "center", justifyContent: "center", padding: 8 },
    text: { textAlign: "center" },
    muted: { color: colors.textMuted },
  });
