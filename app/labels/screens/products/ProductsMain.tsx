import { useMemo, useRef, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { graphql } from "relay-runtime";
import { Button, EmptyState, IconButton, usePromisePortal } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { DataGridContainer, type DataGridRef } from "../../../components/DataGrid";
import { Page } from "../../../components/Page";
import { MultiSelectDrawer } from "../../../components/SelectDrawer/MultiSelectDrawer";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useUnsaved } from "../../../components/useUnsaved";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { dbManager } from "../../../database";
import { QueryState, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { LABELS_ROOT } from "../../../router/paths";
import { updatePreferenceIn } from "../../../state/settings/deviceSettings";
import { selectDevicePreferences } from "../../../state/settings/selectors";
import { chooseProductColumns } from "../../components/chooseProductColumns";
import { PrintQueueIcon } from "../../components/printers/PrintQueueIcon";
import { useLabelPrinting } from "../../printing/LabelPrintingProvider";
import type { ProductsMainQuery } from "./__generated__/ProductsMainQuery.graphql";
import { createColumns, createRows, getPrintRows } from "./grid";
import { printProducts } from "./printProducts";
import { getProductTemplates, type ProductTemplate } from "./templates";

const productsQuery = graphql`
  query ProductsMainQuery(
    $mode: ModeInput!
    $keys: [String!]
    $sortOrder: OrderProductsInput
    $filter: ProductsFilter
  ) {
    products(mode: $mode, sortOrder: $sortOrder, filter: $filter) {
      id
      name
      productVariables(keys: $keys) {
        id
        key
        value
      }
    }
    labelTemplates(mode: $mode) {
      id
      parentId
      name
      data
      templateVars
    }
    labelOptionSets(mode: $mode) {
      id
      name
      options {
        id
        name
        value
        isActive
      }
    }
  }
`;

const selectColumns = (state: State) => selectDevicePreferences(state).productsGrid.columns;

/** A table of all products, to print labels for many of them at once. */
const ProductsMain = () => {
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const { printLabels } = useLabelPrinting();
  const grid = useRef<DataGridRef>(null);
  const [search, setSearch] = useState("");
  const [selectedTemplateIds, setSelectedTemplateIds] = useState<readonly string[]>([]);
  const [isPrinting, setIsPrinting] = useState(false);

  const productColumns = useSelector(selectColumns);
  const variables = useMemo(
    () => ({
      keys: productColumns.map(({ key }) => key),
      sortOrder: { orderBy: "name", orderDirection: "ASC" } as const,
      filter: { isActive: true },
    }),
    [productColumns],
  );
  const query = useLiveQuery<ProductsMainQuery>(productsQuery, variables);
  const { products, labelTemplates, labelOptionSets } = useLatestAnswer(query) ?? {};
  const templates = useMemo(() => getProductTemplates(labelTemplates ?? []), [labelTemplates]);
  const selected = useMemo(
    () => selectedTemplateIds.flatMap((id) => templates.find((template) => template.id === id) ?? []),
    [selectedTemplateIds, templates],
  );
  const rows = useMemo(() => createRows(products ?? [], selected[0]?.id), [products, selected]);
  const columns = useMemo(
    () => createColumns({ keys: variables.keys, selected, templates, optionSets: labelOptionSets ?? [] }),
    [variables, selected, templates, labelOptionSets],
  );

  const chooseTemplates = async () => {
    const { data } = await showPortalAsync(MultiSelectDrawer<ProductTemplate>, {
      title: t("Choose labels"),
      items: templates,
      idExtractor: ({ id }) => id,
      labelExtractor: ({ name }) => name,
      selected: selectedTemplateIds,
    });
    if (data) setSelectedTemplateIds(data);
  };
  const chooseColumns = () =>
    chooseProductColumns(showPortalAsync, variables.keys, (keys) => {
      const chosen = keys.map((key) => ({ key }));
      dispatch(updatePreferenceIn(["productsGrid", "columns"], chosen));
    });
  const getWanted = () => getPrintRows(grid.current?.getData() ?? [], selected);
  const [hasNumbers, setHasNumbers] = useState(false);
  useUnsaved(hasNumbers, (mayDrop) =>
    mayDrop({
      title: t("Discard these numbers?"),
      text: t("Their labels are not printed yet."),
    }),
  );
  const print = async () => {
    const wanted = getWanted();
    if (wanted.length === 0) return SnackbarManager.show(t("Enter how many labels each product needs."));
    setIsPrinting(true);
    const hasFailed = await printProducts(
      wanted,
      new Map(labelOptionSets?.map(({ id, options }) => [id, options ?? []])),
      dbManager.connections.read,
      { printLabels },
      // Clears the numbers that were printed, so that the others are left for another try.
      ({ id }) => grid.current?.setValue(id, "quantity", null),
    );
    setIsPrinting(false);
    if (hasFailed) SnackbarManager.show(t("Some labels could not be printed."));
  };

  return (
    <Page
      title={t("Products")}
      parent={LABELS_ROOT}
      onSearch={setSearch}
      scrolls={false}
      actions={
        <>
          <IconButton
            iconName="label-outline"
            accessibilityLabel={t("Choose labels")}
            onPress={() => void chooseTemplates()}
          />
          <IconButton
            iconName="cog-outline"
            accessibilityLabel={t("Choose columns")}
            onPress={() => void chooseColumns()}
          />
          <PrintQueueIcon />
        </>
      }
    >
      <QueryState query={query} data={products} empty={t("No products")}>
        {() =>
          selected.length === 0 ? (
            <EmptyState
              icon="label-outline"
              header={t("Which labels?")}
              caption={t("Choose what the products are printed on.")}
            >
              <Button onPress={() => void chooseTemplates()}>{t("Choose labels")}</Button>
            </EmptyState>
          ) : (
            <>
              <DataGridContainer
                ref={grid}
                data={rows}
                columns={columns}
                search={search}
                onChange={() => setHasNumbers(getWanted().length > 0)}
              />
              <BottomActionButton
                buttonText={t("Print")}
                disabled={isPrinting}
                loading={isPrinting}
                onPress={() => void print()}
              />
            </>
          )
        }
      </QueryState>
    </Page>
  );
};

export default ProductsMain;
