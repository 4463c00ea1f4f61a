/*
 * Shows the tiles of one category or of a search in a responsive grid. What the store holds about
 * search, sorting, roles and batches is turned into query variables, useTiles answers with the
 * query and its tiles, and QueryState stands between them and the grid. The presence of data also
 * ends the flow that began when the category was chosen.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { EmptyState } from "../../../components";
import { FlowMetrics } from "../../../core/logging";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import {
  FLAGS,
  selectLoggedInPersonRoles,
  selectPersonSessionFlag,
  setFlag,
} from "../../../state/auth/personAuth";
import { selectLabelCardSize } from "../../../state/settings/selectors";
import { BatchLabelCard } from "../../components/card/BatchLabelCard";
import { getCardHeight } from "../../components/card/LabelCard";
import { SingleLabelCard } from "../../components/card/SingleLabelCard";
import { GRID_COLUMNS, TILE_MARGIN } from "../../components/gridColumns";
import { selectSearchString, selectSortType } from "../../state/labels";
import { getGridVariables, selectAreLabelsInBatchesHidden } from "./gridVariables";
import { LabelSizeSelector } from "./LabelSizeSelector";
import { SectionedGridList } from "./SectionedGridList";
import { useTiles } from "./useTiles";

interface Props {
  /**
   * Left out when the grid shows the results of a search.
   */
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
  const { query, tiles } = useTiles(variables);
  const isThere = query.data !== null;
  // Depends on whether there is data, not on the data itself, so later updates of the live query
  // don't end the flow again. The categoryId is what ties this to the flow that Catalogue began.
  useEffect(() => {
    if (isThere) FlowMetrics.end("open_label_category", { categoryId });
  }, [isThere, categoryId]);

  const dispatch = useDispatch();
  const labelCardSize = useSelector(selectLabelCardSize);
  // A card that shows the tip sets this flag through onMultiPrintTipShown, and the cards then get
  // it as the sign to hide the tip.
  const isTipHidden = useSelector((state: State) =>
    selectPersonSessionFlag(state, FLAGS.HIDE_MULTIPRINT_TIP),
  );
  // The size selector stands outside QueryState, so it doesn't depend on there being tiles. A
  // single section without a title makes a grid without headings.
  return (
    <View style={styles.area}>
      {isUtilityLabels && <LabelSizeSelector />}
      <QueryState
        query={query}
        data={tiles}
        empty={<EmptyState icon="label-outline" header={t("No labels here yet")} />}
      >
        {(shown) => (
          <SectionedGridList
            sections={[{ data: shown }]}
            breakpoints={GRID_COLUMNS[labelCardSize]}
            itemHeight={getCardHeight(labelCardSize)}
            renderItem={({ batch, label }) => (
              <>
                {batch && <BatchLabelCard batch={batch} />}
                {label && (
                  <SingleLabelCard
                    label={label}
                    shouldHideMultiPrintTip={isTipHidden}
                    onMultiPrintTipShown={() => dispatch(setFlag(FLAGS.HIDE_MULTIPRINT_TIP, true))}
                  />
                )}
              </>
            )}
          />
        )}
      </QueryState>
    </View>
  );
};

/**
 * Together with the padding of a cell this makes the gap at the edge 2 * TILE_MARGIN, as wide as
 * between two tiles.
 */
const styles = StyleSheet.create({
  area: { flex: 1, paddingHorizontal: TILE_MARGIN },
});
