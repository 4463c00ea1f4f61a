/*
 * Shows a searchable, sortable table of products and puts the pressed one into every label of the
 * flow. A live query fills the list; its products become rows, then pass through the search and
 * the sort before the table draws them. Columns and sort order come from the device's preferences
 * and are written back there, so a change returns through the store. Choosing a row reads the
 * product anew, dispatches it, closes the list and moves the flow on.
 */
import { useDeferredValue, useMemo, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { graphql } from "react-relay";
import {
  type AppTheme,
  EmptyState,
  IconButton,
  useDynamicStyleSheet,
  usePromisePortal,
} from "../../../components";
import { DrawerHeader } from "../../../components/Drawer/DrawerHeader";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { logLabels } from "../../../core/logging";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { updatePreferenceIn } from "../../../state/settings/deviceSettings";
import { chooseProductColumns } from "../../components/chooseProductColumns";
import { useAtPrintTime } from "../AtPrintTimeProvider";
import { InPlaceOfInputs } from "../InPlaceOfInputs";
import { selectConfig, selectSharedProduct, updateProductForAllLabels } from "../state/atPrintTime";
import { getCustomProduct } from "../state/AtPrintTimeState";
import type { ProductEntryContainerQuery } from "./__generated__/ProductEntryContainerQuery.graphql";
import { COLUMNS_PATH, selectProductColumns, selectProductSort, SORT_PATH } from "./productPreferences";
import { createProductRow, createProductSearch, labelExtractor, sortProducts } from "./productRows";
import { ProductTableHeader, ProductTableRow } from "./ProductTable";
import { readProducts } from "./readProducts";

const productEntryQuery = graphql`
  query ProductEntryContainerQuery($mode: ModeInput, $filter: ProductsFilter) {
    products(mode: $mode, filter: $filter) {
      id
      name
      updateTimestamp
      productVariables {
        id
        key
        value
        updateTimestamp
      }
    }
  }
`;

/**
 * Kept outside the component, so each render passes the same object to the query.
 */
const ACTIVE = { filter: { isActive: true } };

/** The location's products, to choose for which one the labels are printed. */
export const ProductEntry = () => {
  const styles = useDynamicStyleSheet(sheet);
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const { setIsSelectingProduct, handleNext } = useAtPrintTime();
  const close = () => setIsSelectingProduct(false);
  const { allowAtPrintTimeProductEdits } = useSelector(selectConfig);
  // Marks the row of the product that the labels share at present. Without one this is undefined
  // and no row is marked.
  const chosenId = useSelector(selectSharedProduct)?.id;
  const keys = useSelector(selectProductColumns);
  const sort = useSelector(selectProductSort);
  const [search, setSearch] = useState("");

  const query = useLiveQuery<ProductEntryContainerQuery>(productEntryQuery, ACTIVE);
  const products = query.data?.products;
  // Preparing the search folds the text of each product, so it is done again only when the
  // products change, not for each typed letter or new sort order. Until the query has data it
  // searches an empty list.
  const find = useMemo(() => createProductSearch((products ?? []).map(createProductRow)), [products]);
  // Deferred, so that a typed letter shows before the search has finished.
  const sought = useDeferredValue(search);
  // Filters first, so just the matches are sorted. An empty search keeps all rows.
  const rows = useMemo(() => sortProducts(find(sought), sort), [find, sought, sort]);
  // Offered only where the settings allow products to be edited. It is put in front of the
  // finished rows further down, so it stays on top and visible whatever the search or sort order
  // is.
  const custom = allowAtPrintTimeProductEdits ? getCustomProduct() : undefined;

  // Closing comes after the read and the dispatch, so a failure leaves the list open with a
  // message and people can choose again. Moving on comes last, when the labels already have their
  // product.
  const choose = async (id: string): Promise<void> => {
    try {
      // The custom product is taken as it is, without a read by its id. For others the row isn't
      // enough: it holds flattened texts for the table, not the product itself.
      const [product] = id === custom?.id ? [custom] : await readProducts([id]);
      // An id from the list may give nothing when read. Throwing takes this case down the same
      // path as a failed read.
      if (!product) throw new Error(`There is no product ${id}`);
      dispatch(updateProductForAllLabels({ product }));
      close();
      handleNext();
    } catch (error) {
      logLabels.error("PRODUCT_NOT_CHOSEN", error);
      SnackbarManager.show(t("Something went wrong"));
    }
  };
  const chooseColumns = () =>
    chooseProductColumns(showPortalAsync, keys, (chosen) =>
      dispatch(updatePreferenceIn(COLUMNS_PATH, chosen)),
    );
  // The name always comes first and the time of the last change last. The preference holds just
  // the columns between them, so with "contains" chosen there are three.
  const columns = ["name", ...keys, "updateTimestamp"];
  return (
    <InPlaceOfInputs goBack={close}>
      <View style={styles.screen}>
        <DrawerHeader
          title={t("Select product")}
          closeIcon="arrow-left"
          onClose={close}
          searchable
          openSearchInitially
          disableSearchAutoFocus
          searchValue={search}
          onSearchChange={setSearch}
          rightItem={
            <IconButton
              iconName="cog-outline"
              accessibilityLabel={t("Choose columns")}
              onPress={() => void chooseColumns()}
            />
          }
        />
        <ProductTableHeader
          columns={columns.map((key) => ({ key, label: labelExtractor(key) }))}
          sort={sort}
          onSort={(order) => dispatch(updatePreferenceIn(SORT_PATH, order))}
        />
        <QueryState
          query={query}
          data={products && [...(custom ? [custom] : []), ...products]}
          empty={t("No products")}
        >
          {() => (
            <FlatList
              data={custom ? [{ ...createProductRow(custom), isCustom: true }, ...rows] : rows}
              keyExtractor={({ id }) => id}
              keyboardShouldPersistTaps="handled"
              initialNumToRender={16}
              ListEmptyComponent={<EmptyState header={t("No matches")} />}
              renderItem={({ item }) => (
                <ProductTableRow
                  product={item}
                  columns={columns}
                  active={item.id === chosenId}
                  onPress={() => void choose(item.id)}
                />
              )}
              style={styles.screen}
            />
          )}
        </QueryState>
      </View>
    </InPlaceOfInputs>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.background } });
