import { graphql } from "relay-runtime";

// What the recorder reads of a measured item.
graphql`
  fragment probeItem_itemResult on ItemResult {
    completionTimestamp
    systemRecorded
    isMarkedNA
    itemResultHasItemFlags {
      id
      conditionStatus
    }
    itemTemplate {
      minValue
      maxValue
      minValue2
      maxValue2
      minValue3
      maxValue3
      autoRecordAlways
      autoRecordRanges
      autoRecordFoodSafety
      rules {
        actions {
          id
          type
          variables
        }
      }
    }
  }
`;
