import { graphql, useFragment } from "react-relay";
import type {
  listInstanceRecord$data,
  listInstanceRecord$key,
} from "./__generated__/listInstanceRecord.graphql";

// What rows and controls know of the list that they stand in. It is read once for the whole list, so nothing belongs
// here that changes with each answer.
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
