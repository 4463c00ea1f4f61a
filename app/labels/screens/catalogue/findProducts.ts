/*
 * Holds the query for a search and turns its mixed results into titled sections. Entries are
 * collected by category id in the order found, then the groups are named and sorted.
 */
import { graphql } from "relay-runtime";
import { compareNaturally } from "../../../core/text/naturalOrder";
import { getCategoryName } from "./labelCategories";

export const searchResultsQuery = graphql`
  query searchResultsQuery(
    $mode: ModeInput!
    $order: LabelsOrder
    $filter: LabelsFilter
    $batchFilter: LabelBatchesFilter
  ) {
    labels(mode: $mode, order: $order, filter: $filter) {
      id
      ...SingleLabelCard_label
      category {
        id
        name
      }
    }
    labelBatches(mode: $mode, filter: $batchFilter) {
      id
      ...BatchLabelCard_batch
      category {
        id
        name
      }
    }
  }
`;

interface Found {
  readonly id: string;
  readonly category?: { readonly id: string; readonly name?: string | null } | null;
}

interface SearchSection<Entry> {
  readonly id: string;
  readonly title: string;
  readonly data: readonly Entry[];
}

/** Groups the results of a search by category. Those without one come last. */
export const toSections = <Entry extends Found>(
  found: readonly Entry[],
  titleOfOthers: string,
): readonly SearchSection<Entry>[] => {
  const groups = new Map<string, Entry[]>();
  for (const entry of found) {
    // Entries without a category share one group under a falsy key, by which the title and the
    // sorting recognise it.
    const id = entry.category?.id ?? "";
    groups.set(id, [...(groups.get(id) ?? []), entry]);
  }
  // data[0] exists, as a group is made with its first entry. Number(!id) is 1 only for the group
  // without a category, so the difference puts it last; between two other groups it is 0 and the
  // titles decide.
  return [...groups]
    .map(([id, data]) => ({ id, title: id ? getCategoryName(data[0]?.category ?? {}) : titleOfOthers, data }))
    .toSorted(
      (one, other) => Number(!one.id) - Number(!other.id) || compareNaturally(one.title, other.title),
    );
};
