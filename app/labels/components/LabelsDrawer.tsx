/*
 * Shows the labels with the given ids as tiles in a drawer, from which they can be printed. The
 * outer component sets up the store module, the status bars and the printing provider, and the
 * inner one runs a live query and draws a card for each label found. Labels that disappear while
 * the drawer is open leave the grid, and a text takes its place when none remain.
 */
import { StyleSheet, View } from "react-native";
import type { PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { ResponsiveGrid } from "../../components/ResponsiveGrid";
import { StoreModules } from "../../components/StoreModules";
import { t } from "../../core/translator";
import { QueryState, useLiveQuery } from "../../graphql/client";
import { LabelPrintingProvider } from "../printing/LabelPrintingProvider";
import { LabelsModule } from "../state/LabelsModule";
import type { labelsQuery as Operation } from "./__generated__/labelsQuery.graphql";
import { SingleLabelCard } from "./card/SingleLabelCard";
import { TILE_MARGIN } from "./gridColumns";
import { labelsQuery } from "./labelsQuery";
import { PrinterStatusBar } from "./printers/PrinterStatusBar";
import { PrintStatusBar } from "./printers/PrintStatusBar";
import { usePrintersShown } from "./usePrintersShown";

/**
 * Kept outside the component, as is TWO_COLUMNS, so that each render passes on the same object.
 */
const MODULES = [LabelsModule];
const TWO_COLUMNS = { 0: 2 };

interface Props extends PopupProps {
  /** Global ids. */
  readonly labelIds: readonly string[];
}

/** A drawer with labels to print beside other work. */
export const LabelsDrawer = ({ open, cancel, requestClose, labelIds }: Props) => (
  <Drawer visible={open} onClose={cancel} width={400}>
    <Drawer.Header title={t("Select a label")} onClose={requestClose} />
    <StoreModules modules={MODULES}>
      <PrintStatusBar />
      <PrinterStatusBar />
      {/* The tiles show the printers' status, so no window has to tell of it. */}
      <LabelPrintingProvider preventStatusModal>
        <Tiles labelIds={labelIds} />
      </LabelPrintingProvider>
    </StoreModules>
  </Drawer>
);

/**
 * A component of its own, so that its hooks run beneath the store module and the provider. Called
 * in LabelsDrawer, they would run above both.
 */
const Tiles = ({ labelIds }: Pick<Props, "labelIds">) => {
  usePrintersShown();
  // The tiles are ordered by product name, so the order of the ids passed in doesn't matter.
  const query = useLiveQuery<Operation>(labelsQuery, {
    order: { productName: "asc" },
    filter: { labelIds },
    batchFilter: { categoryIds: [] },
  });
  return (
    <View style={styles.tiles}>
      <QueryState query={query} data={query.data?.labels} empty={t("No labels found")}>
        {(labels) => (
          <ResponsiveGrid
            data={labels}
            keyExtractor={({ id }) => id}
            breakpoints={TWO_COLUMNS}
            cellStyle={styles.cell}
            renderItem={(label) => <SingleLabelCard label={label} source="LISTS" />}
          />
        )}
      </QueryState>
    </View>
  );
};

/**
 * The same margin is used twice: once at the sides of the whole and once around each cell. That
 * makes two margins at the edge as well as between neighbouring tiles.
 */
const styles = StyleSheet.create({
  tiles: { flex: 1, paddingHorizontal: TILE_MARGIN },
  cell: { padding: TILE_MARGIN },
});
