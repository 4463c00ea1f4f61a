import { graphql } from "relay-runtime";

/** Labels and batches with what their tiles show. */
export const labelsQuery = graphql`
  query labelsQuery(
    $mode: ModeInput!
    $order: LabelsOrder
    $filter: LabelsFilter
    $batchFilter: LabelBatchesFilter
    $first: Int
  ) {
    labels(mode: $mode, order: $order, filter: $filter, first: $first) {
      id
      ...SingleLabelCard_label
    }
    labelBatches(mode: $mode, filter: $batchFilter) {
      id
      ...BatchLabelCard_batch
    }
  }
`;
