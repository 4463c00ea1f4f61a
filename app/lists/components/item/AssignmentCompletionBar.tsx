import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Text } from "../../../components";
import { useAppTheme } from "../../../components/theme";
import { fromSeconds, now } from "../../../core/time";
import { t } from "../../../core/translator";
import type { ItemResultRecord } from "./itemResultRecord";
import type { ListInstanceRecord } from "./listInstanceRecord";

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
  readonly pastDue: boolean;
  /** What the answer earns. */
  readonly points?: number | null;
  readonly goToItemAudit?: (itemResultId: string) => void;
}

/** Who the item is for, or who completed it. */
export const AssignmentCompletionBar = ({ itemResult }: Props) => {
  const { colors } = useAppTheme();
  const { completionTimestamp, systemRecorded, person } = itemResult;
  // It has its room from the start: a row that grows would move the next ones away from under the finger.
  if (!completionTimestamp) return <View style={styles.note} />;
  const completed = fromSeconds(completionTimestamp);
  const time = completed.format(completed.isSame(now(), "day") ? "h:mma" : "MMM D, YYYY h:mma");
  const name = person && [person.firstName, person.lastName].filter(Boolean).join(" ");
  return (
    <Text variant="caption" numberOfLines={1} style={[styles.note, { color: colors.textMuted }]}>
      {`${systemRecorded ? t("System Value") : name || t("Inactive Person")} - ${time}`}
    </Text>
  );
};

const styles = StyleSheet.create({ note: { minHeight: 20, paddingHorizontal: 16 } });
