import { StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { Heading, Icon, IconButton, Text } from "../../../components";
import { type AppTheme, useAppTheme, useDimensions, useDynamicStyleSheet } from "../../../components/theme";
import { motion } from "../../../components/theme/motion";
import { fromSeconds, nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { useHistory } from "../../../shell/router";
import { buildDeadlineText, isPastDue } from "../../components/dueStatus";
import { createListInstanceHeaderText, getLocalizedText } from "../../components/texts";
import { useCurrent } from "../../components/useCurrent";
import { closeList } from "../../routes";
import type { ListHeader_listInstance$key } from "./__generated__/ListHeader_listInstance.graphql";

const fragment = graphql`
  fragment ListHeader_listInstance on ListInstance {
    instanceTitle
    completionTimestamp
    deadlineTimestamp
    expireTimestamp
    incompleteCount
    lateCount
    onTimeCount
    listTemplate {
      title
      localizedTitles(languageCodes: $languageCodes) {
        localizedText
      }
      listType
    }
  }
`;

export const HEADER_HEIGHT = 88;
const PAST_DUE_INTERVAL = 1000;

/** Which list this is, when it is due, and how much of it is done. Red when it is late, white when it is over. */
export const ListHeader = ({ listInstance }: { readonly listInstance: ListHeader_listInstance$key }) => {
  const list = useFragment(fragment, listInstance);
  const history = useHistory();
  const { isMobile } = useDimensions();
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const isLate = useCurrent(() => isPastDue(list), PAST_DUE_INTERVAL);
  const timing = useCurrent(() => describeTiming(list), PAST_DUE_INTERVAL);

  const { listTemplate } = list;
  const templateTitle = getLocalizedText(listTemplate?.title, listTemplate?.localizedTitles);
  const complete = (list.onTimeCount ?? 0) + (list.lateCount ?? 0);
  const total = complete + (list.incompleteCount ?? 0);
  const isOver = Boolean(list.completionTimestamp);
  const isAllDone = total > 0 && complete === total;
  const color = isOver ? colors.text : colors.white1;
  return (
    <View style={[styles.header, isLate && styles.late, isOver && styles.over]}>
      <View style={styles.line}>
        {isMobile && (
          <IconButton
            iconName="arrow-left"
            color={color}
            accessibilityLabel={t("Back to all lists")}
            onPress={() => closeList(history)}
          />
        )}
        <View style={styles.texts}>
          <Heading variant="h6" numberOfLines={2} style={{ color }}>
            {createListInstanceHeaderText(list.instanceTitle, templateTitle, listTemplate?.listType)}
          </Heading>
          <Text variant="body2" numberOfLines={1} style={{ color }}>
            {timing}
          </Text>
        </View>
        <View style={styles.count}>
          {isAllDone && <Icon name="check-circle" size={24} color={color} />}
          <Text variant="h6" style={[styles.digits, { color }]}>
            {`${complete}/${total}`}
          </Text>
        </View>
      </View>
      <View
        role="progressbar"
        aria-label={t("Items done")}
        aria-valuemin={0}
        aria-valuemax={total}
        aria-valuenow={complete}
        style={[styles.track, isOver && styles.trackOver]}
      >
        <View
          style={[
            styles.bar,
            isOver && styles.barOver,
            { width: `${total === 0 ? 0 : (complete / total) * 100}%` },
            GROWING,
          ]}
        />
      </View>
    </View>
  );
};

const GROWING = motion({ transitionProperty: "width", transitionDuration: "300ms" });

interface Timing {
  readonly completionTimestamp?: number | null;
  readonly deadlineTimestamp?: number | null;
  readonly expireTimestamp?: number | null;
}

const describeTiming = ({ completionTimestamp, deadlineTimestamp, expireTimestamp }: Timing): string => {
  const format = (seconds: number) => fromSeconds(seconds).format("MMM D, h:mm a");
  if (completionTimestamp) {
    const dateTime = format(completionTimestamp);
    return deadlineTimestamp && completionTimestamp > deadlineTimestamp
      ? t("Late %{dateTime}", { dateTime })
      : t("On-Time %{dateTime}", { dateTime });
  }
  if (expireTimestamp && nowInSeconds() > expireTimestamp)
    return t("Expired %{dateTime}", { dateTime: format(expireTimestamp) });
  return deadlineTimestamp
    ? t("Due by %{time}", { time: buildDeadlineText(deadlineTimestamp) })
    : t("No Deadline");
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    header: { minHeight: HEADER_HEIGHT, justifyContent: "space-between", backgroundColor: colors.blue500 },
    late: { backgroundColor: colors.red600 },
    over: { backgroundColor: colors.surface },
    line: { flex: 1, flexDirection: "row", alignItems: "center", paddingRight: 16, paddingVertical: 4 },
    texts: { flex: 1, minWidth: 0, paddingLeft: 16 },
    count: { flexDirection: "row", alignItems: "center", gap: 8, paddingLeft: 16 },
    digits: { fontVariant: ["tabular-nums"] },
    track: {
      height: 8,
      marginHorizontal: 16,
      marginBottom: 12,
      borderRadius: 4,
      overflow: "hidden",
      backgroundColor: "#FFFFFF4D",
    },
    trackOver: { backgroundColor: colors.gray200 },
    bar: { height: 8, borderRadius: 4, backgroundColor: colors.white1 },
    barOver: { backgroundColor: colors.green700 },
  });
