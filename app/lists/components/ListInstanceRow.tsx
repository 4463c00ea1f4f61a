import { memo } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { t } from "../../core/translator";
import { Icon, Text } from "../../components";
import { type AppTheme, useAppTheme, useDynamicStyleSheet } from "../../components/theme";
import { useHistory } from "../../shell/router";
import { openList } from "../routes";
import type { ListInstanceRow_listInstance$key } from "./__generated__/ListInstanceRow_listInstance.graphql";
import { buildDeadlineText, deriveDueStatus, DUE_STATUS } from "./dueStatus";
import { ProgressRing } from "./ProgressRing";
import { createListInstanceHeaderText, getLocalizedText } from "./texts";
import { useCurrent } from "./useCurrent";

const fragment = graphql`
  fragment ListInstanceRow_listInstance on ListInstance {
    id
    instanceTitle
    deadlineTimestamp
    completionTimestamp
    incompleteCount
    lateCount
    onTimeCount
    assignedPerson {
      firstName
      lastName
    }
    correctiveActions {
      id
    }
    listTemplate {
      title
      localizedTitles(languageCodes: $languageCodes) {
        localizedText
      }
      listType
    }
  }
`;

const STATUS_CHECK_INTERVAL = 30_000;
/** Minutes before its deadline at which a list stands out. */
const DUE_SOON_WINDOW = 30;

interface Props {
  readonly listInstance: ListInstanceRow_listInstance$key;
  readonly isSelected: boolean;
}

/** One list in a column of lists: what it is, when it is due, and how far it has come. */
export const ListInstanceRow = memo(({ listInstance, isSelected }: Props) => {
  const history = useHistory();
  const list = useFragment(fragment, listInstance);
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const dueStatus = useCurrent(() => deriveDueStatus(list, DUE_SOON_WINDOW), STATUS_CHECK_INTERVAL);
  const deadline = useCurrent(() => buildDeadlineText(list.deadlineTimestamp), STATUS_CHECK_INTERVAL);
  const isLate = dueStatus === DUE_STATUS.PAST_DUE;

  const { listTemplate, assignedPerson } = list;
  const templateTitle = getLocalizedText(listTemplate?.title, listTemplate?.localizedTitles);
  const title = createListInstanceHeaderText(list.instanceTitle, templateTitle, listTemplate?.listType);
  const complete = (list.onTimeCount ?? 0) + (list.lateCount ?? 0);
  const total = complete + (list.incompleteCount ?? 0);
  const actionCount = list.correctiveActions?.length ?? 0;

  const strong = isSelected ? colors.white1 : isLate ? colors.red600 : colors.text;
  const muted = isSelected ? colors.white1 : isLate ? colors.red600 : colors.textMuted;
  return (
    <Pressable
      role="button"
      aria-current={isSelected ? "page" : undefined}
      aria-label={[
        title,
        isLate && t("Late"),
        deadline,
        t("%{complete} of %{total} done", { complete, total }),
      ]
        .filter(Boolean)
        .join(", ")}
      onPress={() => openList(history, list.id)}
      style={({ pressed }) => [
        styles.row,
        dueStatus === DUE_STATUS.DUE_SOON && styles.dueSoon,
        isSelected && styles.selected,
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.line}>
        <Text variant="subtitle1" numberOfLines={2} style={[styles.title, { color: strong }]}>
          {title}
        </Text>
        {actionCount > 0 && (
          <View style={styles.actions}>
            <Text variant="body2" style={{ color: muted }}>
              {actionCount}
            </Text>
            <Icon name="alert" size={20} color={strong} />
          </View>
        )}
      </View>
      {assignedPerson && (
        <Text variant="body2" numberOfLines={1} style={{ color: muted }}>
          {[assignedPerson.firstName, assignedPerson.lastName].filter(Boolean).join(" ")}
        </Text>
      )}
      <View style={styles.line}>
        {isLate && <Icon name="clock-alert-outline" size={16} color={muted} />}
        <Text variant="body2" numberOfLines={1} style={[styles.title, { color: muted }]}>
          {deadline}
        </Text>
        <Text variant="subtitle2" style={[styles.count, { color: muted }]}>
          {`${complete}/${total}`}
        </Text>
        <ProgressRing
          progress={total === 0 ? 0 : complete / total}
          color={isSelected ? colors.white1 : isLate ? colors.red600 : colors.green700}
          unfilledColor={isSelected ? colors.blue300 : isLate ? colors.red100 : colors.gray300}
        />
      </View>
    </Pressable>
  );
});

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 72,
      justifyContent: "center",
      gap: 4,
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderBottomWidth: 1,
      borderBottomColor: colors.gray200,
      backgroundColor: colors.surface,
    },
    dueSoon: { backgroundColor: colors.yellow100 },
    selected: { backgroundColor: colors.blue500 },
    pressed: { opacity: 0.8 },
    line: { flexDirection: "row", alignItems: "center", gap: 8 },
    title: { flex: 1 },
    actions: { flexDirection: "row", alignItems: "center", gap: 4 },
    count: { fontVariant: ["tabular-nums"] },
  });
