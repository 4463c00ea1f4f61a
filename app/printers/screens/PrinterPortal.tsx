/*
 * Maps the printer paths to pages and hands each page the printer it is about. Pages of a
 * configured printer take its id from the path, while pages of the set-up take the id that is
 * selected in the store. Both kinds pass the same guard, which replaces the address with the root
 * when its check fails. The portal around them provides the set-up's store module, starts the
 * status checks, and ends the set-up when it is unmounted.
 */
import { type ComponentType, useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { StoreModules } from "../../components/StoreModules";
import type { State } from "../../core/store/state";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { deviceById } from "../../peripherals/state/devices";
import { startPersistentStatusCheck } from "../../peripherals/state/printers";
import { selectedPrinterId } from "../../peripherals/state/printerSetup";
import { PrinterSetupModule } from "../../printing/state/PrinterSetupModule";
import { CLOSE_LOOK } from "../../printing/status/printerStatusStore";
import { type RouteEntry, Routes, useHistory, useParams } from "../../router";
import { PrinterSetupFailed } from "../components/PrinterSetupFailed";
import { DIAGNOSTICS_ROUTE, editPrinterPageInvariantValidator, OPEN_ROUTES, ROUTES } from "../routes";
import { useEndOfSetup } from "../useEndOfSetup";
import { usePrinterStatusChecks } from "../usePrinterStatusChecks";
import { AdvancedConfiguration } from "./AdvancedConfiguration";
import { ConnectPrinter } from "./ConnectPrinter";
import { FailedToConnectToPrinter } from "./FailedToConnectToPrinter";
import { FinalizePrinter } from "./FinalizePrinter";
import { LabelSize } from "./LabelSize";
import { PrinterConnections } from "./PrinterConnections";
import { PrinterDetails } from "./PrinterDetails";
import { PrinterDiagnostics } from "./PrinterDiagnostics";
import { PrinterName } from "./PrinterName";
import { PrinterOptions } from "./PrinterOptions";
import { PrinterPage } from "./PrinterPage";
import { Printers } from "./Printers";

type PageOfPrinter = ComponentType<{ readonly printer: PrinterDevice }>;
interface PageProps {
  readonly page: PageOfPrinter;
}

/** Draws a page for the printer in the path, or leads away if there is no such printer. */
const PageWith = ({ printer, page: Page }: PageProps & { readonly printer?: PrinterDevice }) => {
  const history = useHistory();
  const isThere = editPrinterPageInvariantValidator({ printer });
  useEffect(() => {
    // Replacing keeps the address without a printer out of the history, so going back does not
    // land on it again. It waits for an effect because navigating while drawing would change the
    // router's state in the middle of a render.
    if (!isThere) history.replace(ROUTES.ROOT);
  }, [history, isThere]);
  // The effect runs only after this drawing, so the missing printer has to be caught here too.
  return printer && <Page printer={printer} />;
};

const PageOfConfigured = ({ page }: PageProps) => {
  const { printerId = "" } = useParams<"printerId">();
  const printer = useSelector((state: State) => deviceById(state, printerId));
  // A device that is known but not configured counts as missing here, so its path leads to the
  // root.
  return <PageWith page={page} printer={printer?.configuredPrinter ? printer : undefined} />;
};

const ofPrinter = (path: string, page: PageOfPrinter): RouteEntry => ({
  path: `${path}/:printerId`,
  // This component is made once for each entry, when the module loads. Made during a drawing, it
  // would be a new type each time, and React would mount the page afresh and lose its state.
  component: () => <PageOfConfigured page={page} />,
});

const PageOfSetup = ({ page }: PageProps) => {
  // Unlike the pages above, these accept a device that is not configured yet.
  const printer = useSelector((state: State) => deviceById(state, selectedPrinterId(state) ?? ""));
  return <PageWith page={page} printer={printer} />;
};

const ofSetup = (path: string, page: PageOfPrinter): RouteEntry => ({
  path,
  component: () => <PageOfSetup page={page} />,
});

/**
 * It takes no printer, but as a set-up page it still stands behind the guard.
 */
const SetupFailed = () => {
  const history = useHistory();
  return (
    <PrinterSetupFailed
      onDonePress={() => history.goUp(ROUTES.ROOT)}
      onRetryPress={() => history.replace(ROUTES.NAME)}
    />
  );
};

/** The pages of the set-up. Its other paths show how far the connections have come. */
const SETUP_PAGES: { readonly [Path in (typeof OPEN_ROUTES)[number]]?: PageOfPrinter } = {
  [ROUTES.NAME]: FinalizePrinter,
  [ROUTES.FAILURE]: FailedToConnectToPrinter,
  [ROUTES.PRINTER_SETUP_FAILED]: SetupFailed,
};

const PAGES: readonly RouteEntry[] = [
  ofPrinter(ROUTES.PRINTERPAGE, PrinterPage),
  ofPrinter(ROUTES.PRINTERNAME, PrinterName),
  ofPrinter(ROUTES.PRINTERCONNECTIONS, PrinterConnections),
  ofPrinter(ROUTES.EDITLABELSIZE, LabelSize),
  ofPrinter(ROUTES.OPTIONS, PrinterOptions),
  ofPrinter(ROUTES.DETAILS, PrinterDetails),
  ofPrinter(DIAGNOSTICS_ROUTE, PrinterDiagnostics),
  ofPrinter(ROUTES.ADVANCED_CONFIGURATION, AdvancedConfiguration),
  ...OPEN_ROUTES.map((path) => ofSetup(path, SETUP_PAGES[path] ?? ConnectPrinter)),
  { path: ROUTES.ROOT, component: Printers },
];

/**
 * Kept outside the component so that each drawing passes the same array.
 */
const MODULES = [PrinterSetupModule];

/** The pages for this device's printers. */
const PrinterPortal = () => {
  const dispatch = useDispatch();
  usePrinterStatusChecks(CLOSE_LOOK);
  const endSetup = useEndOfSetup();
  // The void drops what dispatch returns, because React would take a returned value for the
  // effect's clean-up.
  useEffect(() => void dispatch(startPersistentStatusCheck()), [dispatch]);
  // The function is returned, not called, so it runs on leaving and not on opening.
  useEffect(() => endSetup, [endSetup]);
  return (
    <ErrorBoundary componentName="Printer Settings">
      <StoreModules modules={MODULES}>
        <Routes routes={PAGES} />
      </StoreModules>
    </ErrorBoundary>
  );
};

export default PrinterPortal;
