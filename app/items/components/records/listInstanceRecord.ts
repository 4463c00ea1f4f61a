import { graphql, useFragment } from "react-relay";
import type {
  listInstanceRecord$data,
  listInstanceRecord$key,
} from "./__generated__/listInstanceRecord.graphql";

// What rows and controls know of their list. All rows share it, so a field that changes with each answer doesn't belong
// here.
const fragment = graphql`
  fragment listInstanceRecord on ListInstance {
    id
    completionTimestamp
    ...AssignmentCompletionBar_listInstance @relay(mask: false)
    ...CorrectiveAction_listInstance @relay(mask: false)
    ...ItemMenuContainer_listInstance @relay(mask: false)
    ...ItemResult_listInstance @relay(mask: false)
    ...Measurement_listInstance @relay(mask: false)
    ...SensorMeasurementInfo_listInstance @relay(mask: false)
  }
`;

export type ListInstanceRecord = listInstanceRecord$data;

export function useListInstanceRecord(key: listInstanceRecord$key): ListInstanceRecord;
export function useListInstanceRecord(
  key: listInstanceRecord$key | null | undefined,
): ListInstanceRecord | null | undefined;
export function useListInstanceRecord(key: listInstanceRecord$key | null | undefined) {
  return useFragment(fragment, key);
}
