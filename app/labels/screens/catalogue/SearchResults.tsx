/*
 * Searches labels and batches in one query and shows them in a grid with a heading for each
 * category. The text comes from the store; the answer is merged into one list, grouped by
 * toSections and passed through QueryState to the grid, where isBatch decides which card is drawn.
 */
import { useMemo } from "react";
import { StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { EmptyState } from "../../../components";
import { t } from "../../../core/translator";
import { QueryState, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { selectLabelCardSize } from "../../../state/settings/selectors";
import { BatchLabelCard } from "../../components/card/BatchLabelCard";
import { getCardHeight } from "../../components/card/LabelCard";
import { SingleLabelCard } from "../../components/card/SingleLabelCard";
import { GRID_COLUMNS, TILE_MARGIN } from "../../components/gridColumns";
import { selectSearchString } from "../../state/labels";
import type { searchResultsQuery as Operation } from "./__generated__/searchResultsQuery.graphql";
import { searchResultsQuery, toSections } from "./findProducts";
import { selectAreLabelsInBatchesHidden } from "./gridVariables";
import { SectionedGridList } from "./SectionedGridList";

/** Labels and batches of all categories with the searched words in their names. */
export const SearchResults = () => {
  // Trimmed as in LabelsContainer, which mounts this only when something is left of the text.
  const search = useSelector(selectSearchString).trim();
  const query = useLiveQuery<Operation>(searchResultsQuery, {
    order: { productName: "asc" },
    filter: { productName: search, excludeLabelsInBatches: useSelector(selectAreLabelsInBatchesHidden) },
    batchFilter: { search },
  });
  const data = useLatestAnswer(query);
  // Batches are put first, and toSections keeps that order within a category. The memo doesn't
  // depend on the language, though the titles do: LabelsContainer mounts the results anew when the
  // language changes.
  const sections = useMemo(
    () =>
      toSections(
        [
          ...(data?.labelBatches ?? []).map((batch) => ({ ...batch, isBatch: true as const })),
          ...(data?.labels ?? []).map((label) => ({ ...label, isBatch: false as const })),
        ],
        t("Others"),
      ),
    [data],
  );
  const labelCardSize = useSelector(selectLabelCardSize);
  // Without an answer sections is an empty array, just as when nothing is found, so only query can
  // tell the two apart.
  return (
    <QueryState
      query={query}
      data={sections}
      empty={<EmptyState icon="magnify" header={t("No labels found")} />}
    >
      {(shown) => (
        <SectionedGridList
          sections={shown}
          breakpoints={GRID_COLUMNS[labelCardSize]}
          itemHeight={getCardHeight(labelCardSize)}
          style={styles.area}
          renderItem={(entry) =>
            entry.isBatch ? <BatchLabelCard batch={entry} /> : <SingleLabelCard label={entry} />
          }
        />
      )}
    </QueryState>
  );
};

const styles = StyleSheet.create({ area: { paddingHorizontal: TILE_MARGIN } });
