import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { EmptyState } from "../../../components";
import { ResponsiveGrid } from "../../../components/ResponsiveGrid";
import { FlowMetrics } from "../../../core/logging";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { QueryState, useQuery } from "../../../graphql/client";
import {
  FLAGS,
  selectLoggedInPersonRoles,
  selectPersonSessionFlag,
  setFlag,
} from "../../../state/auth/personAuth";
import { selectLabelCardSize } from "../../../state/settings/selectors";
import type { labelsQuery as Operation } from "../../components/__generated__/labelsQuery.graphql";
import { BatchLabelCard } from "../../components/card/BatchLabelCard";
import { SingleLabelCard } from "../../components/card/SingleLabelCard";
import { GRID_COLUMNS, TILE_MARGIN } from "../../components/gridColumns";
import { labelsQuery } from "../../components/labelsQuery";
import { selectSearchString, selectSortType } from "../../state/labels";
import { getGridVariables, selectAreLabelsInBatchesHidden } from "./gridVariables";
import { LabelSizeSelector } from "./LabelSizeSelector";

interface Props {
  readonly categoryId?: string;
  /** These labels are as large as the paper, which people choose here. */
  readonly isUtilityLabels?: boolean;
}

/** The labels of a category, or those that a search finds. */
export const LabelsGrid = ({ categoryId, isUtilityLabels = false }: Props) => {
  const variables = getGridVariables({
    categoryId,
    searchString: useSelector(selectSearchString),
    sortType: useSelector(selectSortType),
    hideLabelsInBatches: useSelector(selectAreLabelsInBatchesHidden),
    roles: useSelector(selectLoggedInPersonRoles),
  });
  // Labels sorted by prints keep their order while somebody prints, or the next tap would hit another one.
  const isOrderedByPrints = "frequentlyPrinted" in variables.order;
  const query = useQuery<Operation>(labelsQuery, variables, {}, isOrderedByPrints ? undefined : {});
  const { labels = [], labelBatches = [] } = query.data ?? {};
  const isThere = query.data !== null;
  useEffect(() => {
    if (isThere) FlowMetrics.end("open_label_category", { categoryId });
  }, [isThere, categoryId]);
  const tiles = [
    ...(labelBatches ?? []).map((batch) => ({ id: batch.id, batch, label: undefined })),
    ...(labels ?? []).map((label) => ({ id: label.id, label, batch: undefined })),
  ];

  const dispatch = useDispatch();
  const labelCardSize = useSelector(selectLabelCardSize);
  const isTipHidden = useSelector((state: State) =>
    selectPersonSessionFlag(state, FLAGS.HIDE_MULTIPRINT_TIP),
  );
  return (
    <View style={styles.area}>
      {isUtilityLabels && <LabelSizeSelector />}
      <QueryState
        query={query}
        data={tiles}
        empty={<EmptyState icon="label-outline" header={t("No labels here yet")} />}
      >
        {(shown) => (
          <ResponsiveGrid
            data={shown}
            keyExtractor={({ id }) => id}
            breakpoints={GRID_COLUMNS[labelCardSize]}
            cellStyle={styles.cell}
            renderItem={({ batch, label }) =>
              label ? (
                <SingleLabelCard
                  label={label}
                  shouldHideMultiPrintTip={isTipHidden}
                  onMultiPrintTipShown={() => dispatch(setFlag(FLAGS.HIDE_MULTIPRINT_TIP, true))}
                />
              ) : (
                <BatchLabelCard batch={batch} />
              )
            }
          />
        )}
      </QueryState>
    </View>
  );
};

const styles = StyleSheet.create({
  area: { flex: 1, paddingHorizontal: TILE_MARGIN },
  cell: { padding: TILE_MARGIN },
});
