import { graphql } from "relay-runtime";
import { useLatestAnswer, useLiveQuery, useQuery } from "../../../graphql/client";
import type { labelsQuery as Operation } from "../../components/__generated__/labelsQuery.graphql";
import { labelsQuery } from "../../components/labelsQuery";
import type { useTilesPlacesQuery } from "./__generated__/useTilesPlacesQuery.graphql";
import type { getGridVariables } from "./gridVariables";

/** Also asks for the templates, as only labels that have one get a tile. */
const PLACES = graphql`
  query useTilesPlacesQuery($mode: ModeInput!, $order: LabelsOrder, $filter: LabelsFilter, $first: Int) {
    labels(mode: $mode, order: $order, filter: $filter, first: $first) {
      id
      template {
        id
      }
    }
  }
`;

/**
 * The batches and labels of a grid as they are now. Labels ordered by prints get their places when the grid opens, and keep
 * them: if tiles moved while somebody prints, the next tap would hit another one. What is withdrawn leaves its place empty,
 * and what is new comes last.
 */
export function useTiles({ order, filter, batchFilter, first }: ReturnType<typeof getGridVariables>) {
  const hasPlaces = "frequentlyPrinted" in order;
  const placesQuery = useQuery<useTilesPlacesQuery>(PLACES, { order, filter, first }, { skip: !hasPlaces });
  const places = useLatestAnswer(placesQuery);
  const labelIds = hasPlaces ? (places?.labels ?? []).map(({ id }) => id) : [];
  const isReady = !hasPlaces || places !== null;
  // Each print changes rows that this follows. So it neither counts prints nor looks through all labels for the first few.
  const query = useLiveQuery<Operation>(
    labelsQuery,
    { order: { productName: "asc" }, filter: first ? { ...filter, labelIds } : filter, batchFilter },
    { skip: !isReady },
  );

  const { labels, labelBatches } = useLatestAnswer(query) ?? {};
  const batches = (labelBatches ?? []).map((batch) => ({ id: batch.id, batch, label: undefined }));
  const shown = new Map(labels?.map((label) => [label.id, label]));
  const ids = shown.size > 0 ? new Set([...labelIds, ...shown.keys()]) : [];
  return {
    query: isReady ? query : placesQuery,
    tiles: [...batches, ...[...ids].map((id) => ({ id, batch: undefined, label: shown.get(id) }))],
  };
}
