/*
 * Draws the bottom line of an item row: a points badge, then the middle part, then the button to
 * the audit history. A completionTimestamp selects the text about the answer; without one, a list
 * instance selects the assignment bar, and with neither an empty box in the same layout keeps the
 * space. The component holds no state, so a new answer shows up as soon as the itemResult prop
 * changes. The two fragments declare the fields that the records must carry for this.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Icon, Text } from "../../../components";
import { type AppTheme, useAppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import type { ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";
import { AssignmentBar } from "./AssignmentBar";
import { AuditHistoryButton } from "./AuditHistoryButton";
import { barLayout } from "./barLayout";
import { describeAnswer } from "./describeAnswer";

graphql`
  fragment AssignmentCompletionBar_itemResult on ItemResult {
    id
    auditCount
    completionTimestamp
    systemRecorded
    person {
      id
      firstName
      lastName
    }
    itemAssignment {
      id
      shouldPersist
      assignedPerson {
        id
        firstName
        lastName
      }
    }
    itemTemplate {
      id
    }
  }
`;

// CompletionBar hands this person to describeAnswer along with the item result, which has a person
// and an assignment of its own.
graphql`
  fragment AssignmentCompletionBar_listInstance on ListInstance {
    assignedPerson {
      id
      firstName
      lastName
    }
  }
`;

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly listInstance?: ListInstanceRecord;
  readonly isReadOnly: boolean;
  /**
   * Matters only once the item is completed: it turns the lock and the text to the error colour.
   * The assignment bar isn't told about it.
   */
  readonly pastDue: boolean;
  /** Points earned by the answer. */
  readonly points?: number | null;
  /**
   * Without it AuditHistoryButton draws nothing, whatever the auditCount.
   */
  readonly goToItemAudit?: (itemResultId: string) => void;
}

/** Names who the item is for, or who completed it. Always there, so that a row doesn't grow with its answer. */
export const AssignmentCompletionBar = ({
  itemResult,
  listInstance,
  isReadOnly,
  pastDue,
  points,
  goToItemAudit,
}: Props) => {
  // Boolean(points) leaves the badge out for null, undefined and 0 alike. A bare `points &&` would
  // hand the number 0 to the View, and React Native doesn't accept a number outside a Text. With 5
  // points the badge shows "5" and a screen reader gets "Points: 5", once, since the inner text is
  // hidden from it.
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.bars}>
      {Boolean(points) && (
        <View role="img" aria-label={t("Points: %{points}", { points: points ?? 0 })} style={styles.points}>
          <Text aria-hidden variant="caption" style={styles.pointsText}>
            {points}
          </Text>
        </View>
      )}
      {itemResult.completionTimestamp ? (
        <CompletionBar itemResult={itemResult} listInstance={listInstance} pastDue={pastDue} />
      ) : listInstance ? (
        <AssignmentBar itemResult={itemResult} listInstance={listInstance} isReadOnly={isReadOnly} />
      ) : (
        // Items outside a list, as in a work order, are not assigned one by one.
        <View style={barLayout} />
      )}
      <AuditHistoryButton
        itemResultId={itemResult.id}
        auditCount={itemResult.auditCount}
        goToItemAudit={goToItemAudit}
      />
    </View>
  );
};

const CompletionBar = ({
  itemResult,
  listInstance,
  pastDue,
}: Pick<Props, "itemResult" | "listInstance" | "pastDue">) => {
  const { colors } = useAppTheme();
  // One colour for both the lock and the text, so that they change together.
  const color = pastDue ? colors.error : colors.textMuted;
  return (
    <View style={barLayout}>
      {itemResult.itemAssignment?.shouldPersist && (
        <Icon name="lock" size={16} color={color} accessibilityLabel={t("Permanent assignment")} />
      )}
      <Text variant="caption" numberOfLines={2} style={{ flexShrink: 1, color }}>
        {describeAnswer(itemResult, listInstance?.assignedPerson)}
      </Text>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bars: { flexDirection: "row", alignItems: "center", gap: 8, paddingHorizontal: 16, paddingBottom: 8 },
    points: { minWidth: 28, paddingHorizontal: 8, borderRadius: 10, backgroundColor: colors.blue500 },
    pointsText: { textAlign: "center", color: colors.white1 },
  });
