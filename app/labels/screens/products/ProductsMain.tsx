/*
 * Shows the active products as an editable table and prints labels for the rows with a quantity.
 * The chosen templates and the columns from the device preferences decide what the table looks
 * like, while the entries themselves live in the grid and are read through its ref. Printing takes
 * a snapshot of the grid, leaves out rows that have changed underneath, and drops the entries of
 * each row as it is printed. Unsaved entries guard the ways out: going back and deselecting the
 * last template both ask first.
 */
import { useMemo, useRef, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { graphql } from "relay-runtime";
import { OwnArea } from "../../../auth/components/OwnArea";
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
import { endWaiting, useHistory, useLeaving } from "../../../router";
import { LABELS_ROOT } from "../../../router/paths";
import { updatePreferenceIn } from "../../../state/settings/deviceSettings";
import { selectDevicePreferences } from "../../../state/settings/selectors";
import { chooseProductColumns } from "../../components/chooseProductColumns";
import { PrintQueueIcon } from "../../components/printers/PrintQueueIcon";
import { useLabelPrinting } from "../../printing/LabelPrintingProvider";
import type { ProductsMainQuery } from "./__generated__/ProductsMainQuery.graphql";
import { createColumns, createRows, getPrintRows } from "./grid";
import { printProducts, VARIABLE_PREFIX } from "./printProducts";
import { getProductTemplates, type ProductTemplate } from "./templates";

/**
 * `$keys` limits the variables to the columns on display. Inactive options are loaded too;
 * `createColumns` leaves them out.
 */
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

/**
 * Returns the stored array itself, so its identity changes only with the preference. The memoized
 * query variables below depend on that.
 */
const selectColumns = (state: State) => selectDevicePreferences(state).productsGrid.columns;

/** A table of all products, to print labels for many of them at once. */
const ProductsMain = () => {
  const history = useHistory();
  // Others begin with a table of their own, whether or not this one has to wait for its person.
  return (
    <OwnArea title={t("Products")} start={LABELS_ROOT} onSignOut={() => history.goUp(LABELS_ROOT)}>
      <ProductsTable />
    </OwnArea>
  );
};

/**
 * Separate from `ProductsMain` so that the selection, the search and the grid's entries belong to
 * one mounted table inside `OwnArea`. A table begun by somebody else starts without them.
 */
const ProductsTable = () => {
  const history = useHistory();
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const { printLabels } = useLabelPrinting();
  const grid = useRef<DataGridRef>(null);
  const [search, setSearch] = useState("");
  const [selectedTemplateIds, setSelectedTemplateIds] = useState<readonly string[]>([]);
  const [isPrinting, setIsPrinting] = useState(false);

  const productColumns = useSelector(selectColumns);
  // Memoized because the query and the columns both depend on this object. Choosing other columns
  // changes `keys`, and with them what is asked for.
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
  // The empty default stands inside the memo. Outside it, a new array on each render would make
  // the memo run every time until there is an answer.
  const templates = useMemo(() => getProductTemplates(labelTemplates ?? []), [labelTemplates]);
  // Keeps the order in which the templates were chosen. An id without a template is skipped here
  // but stays in the state, so it counts again if its template comes back.
  const selected = useMemo(
    () => selectedTemplateIds.flatMap((id) => templates.find((template) => template.id === id) ?? []),
    [selectedTemplateIds, templates],
  );
  // Each row starts with the first chosen template, so the rows are also made anew when that one
  // changes.
  const rows = useMemo(() => createRows(products ?? [], selected[0]?.id), [products, selected]);
  const columns = useMemo(
    () => createColumns({ keys: variables.keys, selected, templates, optionSets: labelOptionSets ?? [] }),
    [variables, selected, templates, labelOptionSets],
  );

  // Goes through `useLeaving`, so that unsaved entries are asked about before the selection is
  // emptied and the table disappears.
  const clear = useLeaving(() => setSelectedTemplateIds([]));
  // The drawer has three outcomes: no data leaves the selection as it is, an empty list clears it
  // after the question, and anything else replaces it.
  const chooseTemplates = async () => {
    const { data } = await showPortalAsync(MultiSelectDrawer<ProductTemplate>, {
      title: t("Choose labels"),
      items: templates,
      idExtractor: ({ id }) => id,
      labelExtractor: ({ name }) => name,
      selected: selectedTemplateIds,
    });
    // Without a label there is no table, nor what was entered in it.
    if (data?.length === 0) clear();
    else if (data) setSelectedTemplateIds(data);
  };
  const chooseColumns = () =>
    chooseProductColumns(showPortalAsync, variables.keys, (keys) => {
      const chosen = keys.map((key) => ({ key }));
      dispatch(updatePreferenceIn(["productsGrid", "columns"], chosen));
    });
  // A change in the grid alone does not render this component. `onChange` copies the grid's answer
  // into this state, so that `useUnsaved` learns of it.
  const [isEdited, setIsEdited] = useState(false);
  // Read when the question is asked, not on each render. With a quantity of 12 the question speaks
  // of labels not printed yet; if only a variable was changed, no row is wanted and the question
  // has no words of its own.
  const getWanted = () => getPrintRows(grid.current?.getData() ?? [], selected);
  useUnsaved(isEdited, (mayDrop) =>
    mayDrop(
      getWanted().length > 0
        ? { title: t("Discard these numbers?"), text: t("Their labels are not printed yet.") }
        : {},
    ),
  );
  // The order matters: the rows are read first, then the outdated ones are dropped from the grid,
  // and only the remaining ones are printed. `entered` still holds the old values of outdated rows
  // and must not be printed as it is.
  const print = async () => {
    // Its person may be signed out before all is printed, and the table out of sight.
    const table = grid.current;
    const current = table?.getData() ?? [];
    const entered = getPrintRows(current, selected);
    if (!table || entered.length === 0)
      return SnackbarManager.show(t("Enter how many labels each product needs."));
    // The company may have added an allergen to what somebody has replaced.
    const outdated = table.dropOutdated(
      entered.map(({ id }) => id),
      variables.keys.map((key) => VARIABLE_PREFIX + key),
    );
    if (outdated.length > 0)
      SnackbarManager.show(t("Somebody else has changed this meanwhile. Please look at how it is now."));
    // If Pie and Soup have quantities and Pie's origin is outdated, only Soup is printed now. Pie
    // stays in the table with the current origin, to be looked at and printed with another press.
    const wanted = entered.filter(({ id }) => outdated.every((row) => row.id !== id));
    setIsPrinting(true);
    const hasFailed = await printProducts(
      wanted,
      new Map(labelOptionSets?.map(({ id, options }) => [id, options ?? []])),
      dbManager.connections.read,
      { printLabels },
      // What was entered is for one print. Rows that were not printed keep it for another try.
      ({ id }) => {
        // Looks the row up in the snapshot from before printing, as the grid may have received
        // other data since then.
        const printed = current.find((row) => row.id === id);
        if (printed) table.dropEdits(printed);
      },
    );
    setIsPrinting(false);
    // Once no entries are left, the table need not wait any longer for a person who was signed out
    // during the print.
    if (!table.checkHasChanges()) endWaiting(history);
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
                onChange={() => setIsEdited(grid.current?.checkHasChanges() ?? false)}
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
