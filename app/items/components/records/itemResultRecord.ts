/*
 * Joins the fragments of a row's parts into one Relay fragment and reads it from the store outside
 * of React. A key comes from a query or fragment that spreads this one; readItemResults makes a
 * selector of each key, looks it up in the given environment and returns the records in the order
 * of the keys. Nothing is fetched or subscribed to, so a record is a snapshot, and a field that
 * the store doesn't hold is undefined in it.
 */
import { getFragment, getSingularSelector, graphql, type IEnvironment } from "relay-runtime";
import type { itemResultRecord$data, itemResultRecord$key } from "./__generated__/itemResultRecord.graphql";

// All that the row of an item shows. Each part of the row names its own fields in its file; this list joins them.
export const itemResultFragment = graphql`
  fragment itemResultRecord on ItemResult {
    ...Base_itemResult @relay(mask: false)
    ...Asset_itemResult @relay(mask: false)
    ...AssignmentCompletionBar_itemResult @relay(mask: false)
    ...Checkmark_itemResult @relay(mask: false)
    ...CorrectiveAction_itemResult @relay(mask: false)
    ...DatePicker_itemResult @relay(mask: false)
    ...DateTime_itemResult @relay(mask: false)
    ...EmployeeSelect_itemResult @relay(mask: false)
    ...FileWidget_itemResult @relay(mask: false)
    ...Formula_itemResult @relay(mask: false)
    ...ItemMenuContainer_itemResult @relay(mask: false)
    ...ItemResult_itemResult @relay(mask: false)
    ...LabelsButton_itemResult @relay(mask: false)
    ...Measurement_itemResult @relay(mask: false)
    ...MultipleChoice_itemResult @relay(mask: false)
    ...NumberType_itemResult @relay(mask: false)
    ...OpenEnded_itemResult @relay(mask: false)
    ...Photo_itemResult @relay(mask: false)
    ...QrBarcode_itemResult @relay(mask: false)
    ...Rating_itemResult @relay(mask: false)
    ...ReadOnlyBaseType_itemResult @relay(mask: false)
    ...SensorMeasurementInfo_itemResult @relay(mask: false)
    ...Signature_itemResult @relay(mask: false)
    ...StopWatchContainer_itemResult @relay(mask: false)
    ...Sublist_itemResult @relay(mask: false)
    ...YesNo_itemResult @relay(mask: false)
    ...probeItem_itemResult @relay(mask: false)
  }
`;

/**
 * Since the spreads are unmasked, the fields of all the parts lie directly on this type.
 */
export type ItemResultRecord = itemResultRecord$data;
/**
 * A reference without readable fields: they appear once the fragment is applied to it.
 */
export type ItemResultKey = itemResultRecord$key;

/** Reads the answers once, for example at a press, without following their changes. */
export const readItemResults = (
  environment: IEnvironment,
  keys: readonly ItemResultKey[],
): readonly ItemResultRecord[] =>
  keys.map(
    (key) =>
      environment.lookup(getSingularSelector(getFragment(itemResultFragment), key))
        .data as unknown as ItemResultRecord,
  );
