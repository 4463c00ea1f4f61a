/*
 * Draws the frame around the labels: title, search, tabs, printer bars and the routes for labels,
 * label prep and products. The store module of the labels wraps the container, whose hooks
 * therefore run below it. The container first looks for printers, then for the products path, and
 * otherwise shows the page with its tabs. Typed text is dispatched to the store, while the
 * function that ends the search goes down to the routes by context. Two small live queries decide
 * whether printers and prep lists exist.
 */
import { Suspense, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useOwnSearch } from "../../auth/components/useOwnSearch";
import { IconButton, Loader } from "../../components";
import { useAppShell } from "../../components/fullScreen";
import { Page } from "../../components/Page";
import { StoreModules } from "../../components/StoreModules";
import { TabBar } from "../../components/TabBar";
import { useTypedSearch } from "../../components/useTypedSearch";
import { logGeneral } from "../../core/logging";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { useLiveQuery } from "../../graphql/client";
import { selectHasConfiguredPrinters } from "../../peripherals/state/configuredPrinters";
import { selectCloudPrinters } from "../../peripherals/state/printers";
import { PrinterFirmwareCheck } from "../../printers/components/PrinterFirmwareCheck";
import { ROUTES as PRINTER_ROUTES } from "../../printers/routes";
import { lazyScreen, type RouteEntry, Routes, useHistory, useLocation } from "../../router";
import { LABELS_ROOT } from "../../router/paths";
import { NoPrinters } from "../components/printers/NoPrinters";
import { PrinterStatusBar } from "../components/printers/PrinterStatusBar";
import { PrintQueueIcon } from "../components/printers/PrintQueueIcon";
import { PrintStatusBar } from "../components/printers/PrintStatusBar";
import { usePrintersShown } from "../components/usePrintersShown";
import { LabelPrintingProvider } from "../printing/LabelPrintingProvider";
import { searchLabels } from "../state/labels";
import { LabelsModule } from "../state/LabelsModule";
import type { LabelsPrepListsQuery } from "./__generated__/LabelsPrepListsQuery.graphql";
import type { LabelsPrintersQuery } from "./__generated__/LabelsPrintersQuery.graphql";
import LabelsContainer from "./catalogue/LabelsContainer";
import { CloseSearchContext } from "./CloseSearchContext";
import { LabelsMenu } from "./LabelsMenu";
import { LABEL_PREP_PATH, PRODUCTS_PATH } from "./paths";

/**
 * Stands outside the component, so that StoreModules gets the same array at each render.
 */
const MODULES = [LabelsModule];
const ROUTES: readonly RouteEntry[] = [
  { path: LABEL_PREP_PATH, component: lazyScreen(() => import("./prep/LabelPrepContainer")) },
  { path: `${LABELS_ROOT}/:id?`, component: LabelsContainer },
];
const PRODUCTS_ROUTES: readonly RouteEntry[] = [
  { path: PRODUCTS_PATH, component: lazyScreen(() => import("./products/ProductsMain")) },
];

/** The screen on which people find labels and print them. */
const Labels = () => (
  <StoreModules modules={MODULES}>
    <LabelsMainContainer />
  </StoreModules>
);

/**
 * One printer of either kind is enough, a configured one or a cloud printer.
 */
const selectHasPrinters = (state: State): boolean =>
  selectHasConfiguredPrinters(state) || selectCloudPrinters(state).length > 0;

const printersQuery = graphql`
  query LabelsPrintersQuery($mode: ModeInput!) {
    printers(mode: $mode) {
      id
    }
  }
`;

/** Whether there are printers. Those in the database count too, since right after the start none is found yet. */
const useHasPrinters = (): boolean => {
  // A printer in the store settles the question, and the query is skipped.
  const hasPrinters = useSelector(selectHasPrinters);
  const { data } = useLiveQuery<LabelsPrintersQuery>(printersQuery, {}, { skip: hasPrinters });
  // While the answer is still loading, printers are taken to exist, so that the notice about
  // missing ones doesn't flash up. Once there is an answer, an empty list or null counts as no
  // printers.
  return hasPrinters || !data || Boolean(data.printers?.length);
};

/**
 * Asks for ids alone, since it matters just whether the list is empty.
 */
const prepListsQuery = graphql`
  query LabelsPrepListsQuery($mode: ModeInput!) {
    prepLists(mode: $mode) {
      id
    }
  }
`;

interface TabsProps {
  readonly isLabelPrep: boolean;
  /**
   * Gets the key of the chosen tab, which is also the path to open.
   */
  readonly onSelect: (path: string) => void;
}

/** The tabs for labels and prep lists. Without prep lists there are only the labels. */
const LabelsTabs = ({ isLabelPrep, onSelect }: TabsProps) => {
  const { data } = useLiveQuery<LabelsPrepListsQuery>(prepListsQuery, {});
  // Covers loading, null and an empty list alike: the tabs appear when a first prep list is known,
  // and go when the last one is gone.
  if (!data?.prepLists?.length) return null;
  return (
    <TabBar
      tabs={[
        { key: LABELS_ROOT, title: t("Labels") },
        { key: LABEL_PREP_PATH, title: t("Label Prep") },
      ]}
      selected={isLabelPrep ? LABEL_PREP_PATH : LABELS_ROOT}
      onSelect={onSelect}
    />
  );
};

/**
 * All hooks stand above the first return, because React needs them in the same order at each
 * render, whichever of the three screens is drawn. A new hook belongs up there too.
 */
const LabelsMainContainer = () => {
  usePrintersShown();
  const history = useHistory();
  const { pathname } = useLocation();
  const isLabelPrep = pathname === LABEL_PREP_PATH;
  const dispatch = useDispatch();
  // The same function serves the page as onSearch and useOwnSearch, which gives the ref for the
  // field and the way to end the search.
  const search = useTypedSearch((text) => dispatch(searchLabels(text)));
  const { ref, endSearch } = useOwnSearch(search);
  const { fullscreen, setFullscreen } = useAppShell();
  // Lives as long as this component: whoever ignores the notice sees it again after the screen was
  // left and opened anew, if there are still no printers.
  const [ignoreNoPrinters, setIgnoreNoPrinters] = useState(false);
  const hasPrinters = useHasPrinters();
  if (!hasPrinters && !ignoreNoPrinters)
    return (
      <NoPrinters
        goToPrinterSettings={() => history.push(PRINTER_ROUTES.ROOT)}
        ignore={() => setIgnoreNoPrinters(true)}
      />
    );
  // Products come without the page, and so without title, search, tabs and menu. They need their
  // own printing provider and status bar, as those below aren't drawn then. The check for printers
  // comes first here too.
  if (pathname === PRODUCTS_PATH)
    return (
      <ErrorBoundary componentName="Products">
        <LabelPrintingProvider>
          <Routes routes={PRODUCTS_ROUTES} />
        </LabelPrintingProvider>
        <PrintStatusBar />
      </ErrorBoundary>
    );
  const openTab = (path: string) => {
    // Has to come before the change of path: label prep gets no onSearch, so a search must not be
    // left open behind it.
    endSearch();
    history.push(path);
  };
  // Fullscreen takes away the tabs here, while the bars for printers and prints stay. The context
  // lies around the routes, so that screens inside them can end the search whose field belongs to
  // the page.
  return (
    <ErrorBoundary componentName="Labels">
      <Page
        title={t("Labels")}
        scrolls={false}
        onSearch={isLabelPrep ? undefined : search}
        search={{ ref, onSearchEntered: () => logGeneral("LABELS_SEARCH") }}
        actions={
          <>
            <IconButton
              iconName={fullscreen ? "arrow-collapse" : "arrow-expand"}
              accessibilityLabel={fullscreen ? t("Leave fullscreen") : t("Fullscreen")}
              onPress={() => setFullscreen(!fullscreen)}
            />
            <PrintQueueIcon />
            <LabelsMenu />
          </>
        }
      >
        {!fullscreen && <LabelsTabs isLabelPrep={isLabelPrep} onSelect={openTab} />}
        <PrinterStatusBar />
        <CloseSearchContext value={endSearch}>
          <LabelPrintingProvider>
            <Suspense fallback={<Loader delay={300} />}>
              <Routes routes={ROUTES} />
            </Suspense>
          </LabelPrintingProvider>
        </CloseSearchContext>
        <PrintStatusBar />
        <PrinterFirmwareCheck />
      </Page>
    </ErrorBoundary>
  );
};

export default Labels;
