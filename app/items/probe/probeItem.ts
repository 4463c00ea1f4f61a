import { graphql } from "relay-runtime";

// What a probe has to know of the item that it measures.
graphql`
  fragment probeItem_itemResult on ItemResult {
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
