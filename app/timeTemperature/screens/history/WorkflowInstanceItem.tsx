/*
 * Draws one process as a touchable row of two lines: name and last temperature, then end text and
 * progress. The parent passes a fragment reference, the selection and the press handler; the row
 * reads its own fields and keeps no state. Selection and failure together decide the colours.
 */
import { StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { Text, Touchable, useAppTheme } from "../../../components";
import { getCheckpointFraction } from "../../../lists/components/listInstance/fractions";
import { Progress } from "../../../lists/components/listInstance/Progress";
import { getLastTemperatureText } from "../../../lists/components/processes/temperature";
import type { WorkflowInstanceItem_workflowInstance$key } from "./__generated__/WorkflowInstanceItem_workflowInstance.graphql";
import { checkHasFailed, getEndText, getProcessDisplayName } from "./texts";

/**
 * The helpers for end text and progress get the whole object, so a field that looks unused in the
 * markup may still be needed by one of them.
 */
const fragment = graphql`
  fragment WorkflowInstanceItem_workflowInstance on WorkflowInstance {
    product {
      name
    }
    batch
    lastValue
    workflow {
      unit {
        name
      }
    }
    status
    endTimestamp
    totalStatesCount
    currentStateNumber
  }
`;

/**
 * A minimum, not a fixed height: name and end text may each wrap to two lines and make the row
 * taller.
 */
const BASE_HEIGHT = 60;

interface Props {
  /**
   * A reference to the data, whose fields can be read only after useFragment has resolved it.
   */
  readonly workflowInstance: WorkflowInstanceItem_workflowInstance$key;
  readonly selected: boolean;
  readonly onPress: () => void;
}

export const WorkflowInstanceItem = ({ workflowInstance, selected, onPress }: Props) => {
  const process = useFragment(fragment, workflowInstance);
  const { colors } = useAppTheme();
  const hasFailed = checkHasFailed(process);
  // Selection wins over failure, and failure over the usual colour. A failed row is red until it
  // is selected, then white like any other, to stand out from the primary background.
  const pick = (usual: string) => (selected ? colors.white1 : hasFailed ? colors.red600 : usual);
  const muted = { color: pick(colors.textMuted) };
  // An unselected row passes undefined for aria-current, which leaves the attribute out instead of
  // setting it to false.
  return (
    <Touchable
      aria-current={selected || undefined}
      onPress={onPress}
      style={[
        styles.row,
        {
          backgroundColor: selected ? colors.primary : colors.surface,
          borderBottomColor: colors.divider,
        },
      ]}
    >
      <View style={styles.line}>
        <Text variant="subtitle1" numberOfLines={2} style={[styles.first, { color: pick(colors.text) }]}>
          {getProcessDisplayName(process.product?.name, process.batch)}
        </Text>
        <Text variant="body2" style={muted}>
          {getLastTemperatureText(process.lastValue, process.workflow?.unit?.name)}
        </Text>
      </View>
      <View style={styles.line}>
        <Text variant="subtitle2" numberOfLines={2} style={[styles.first, muted]}>
          {getEndText(process)}
        </Text>
        <Progress
          fraction={getCheckpointFraction(process)}
          isDone={false}
          textColor={muted.color}
          color={pick(colors.gray500)}
          unfilledColor={hasFailed ? colors.red100 : colors.gray300}
        />
      </View>
    </Touchable>
  );
};

const styles = StyleSheet.create({
  row: { minHeight: BASE_HEIGHT, paddingHorizontal: 16, paddingVertical: 8, borderBottomWidth: 1 },
  line: { flexDirection: "row", alignItems: "center", gap: 8 },
  first: { flex: 1 },
});
