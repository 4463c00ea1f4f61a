import { type ComponentType, useEffect, useState } from "react";
import { useSelector } from "react-redux";
import { type PopupProps, PromisePortal, useDimensions } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import type { ShowPortalAsync } from "../../../components/portal/host";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import { useKeyboardAway } from "../../../components/useKeyboardAway";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { allPrintersSelector } from "../../../peripherals/state/commonPrinters";
import { deviceById } from "../../../peripherals/state/devices";
import { CLOSE_LOOK } from "../../../printing/status/printerStatusStore";
import {
  createHistory,
  type History,
  NO_WAY_BACK,
  type RouteEntry,
  Router,
  Routes,
  useHistory,
  useMatch,
  useParams,
} from "../../../router";
import { PrinterDiagnostics } from "../../screens/PrinterDiagnostics";
import { usePrinterStatusChecks } from "../../usePrinterStatusChecks";
import { WIZARD_ROOT } from "../wizard/paths";
import { PrinterSetupWizard } from "../wizard/PrinterSetupWizard";
import { DIAGNOSTICS_PATTERN, getTabPath, type Tab, TAB_PATTERN, TABS } from "./paths";
import { PrinterAdvanced } from "./PrinterAdvanced";
import { PrinterConnection } from "./PrinterConnection";
import { PrinterLabels } from "./PrinterLabels";
import { PrinterSettingsMobile } from "./PrinterSettingsMobile";
import { PrinterStatusScreen } from "./PrinterStatusScreen";
import type { TabProps } from "./props";
import { TabletPrinterSettings } from "./TabletPrinterSettings";

const SCREENS: Readonly<Record<Tab, ComponentType<TabProps>>> = {
  status: PrinterStatusScreen,
  connection: PrinterConnection,
  labels: PrinterLabels,
  advanced: PrinterAdvanced,
};

/** The page with a printer's diagnostics, for support. */
const Diagnostics = () => {
  const { id = "" } = useParams<"id">();
  const printer = useSelector((state: State) => deviceById(state, id));
  return printer ? <PrinterDiagnostics printer={printer} parent={getTabPath(id, "advanced")} /> : null;
};

const PAGES: readonly RouteEntry[] = [{ path: DIAGNOSTICS_PATTERN, component: Diagnostics }];

/**
 * Shows one printer at a time. When it is removed, the first of the others is shown, and after the last one the
 * settings close. If there is none at the beginning, people add one.
 */
const PrinterSettings = ({ close }: { readonly close: () => void }) => {
  const history = useHistory();
  const { isMobile } = useDimensions();
  const printers = useSelector(allPrintersSelector);
  const { id, tab: name } = useMatch({ path: TAB_PATTERN })?.params ?? {};
  const printer = printers.find((other) => other.id === id);
  const tab = TABS.find((other) => other === name);
  const first = printers[0]?.id;
  const isThere = printer !== undefined && tab !== undefined;
  usePrinterStatusChecks(CLOSE_LOOK);
  useKeyboardAway();
  useEffect(() => {
    if (first !== undefined) {
      if (!isThere) history.replace(getTabPath(first));
    } else if (id === undefined) history.replace(WIZARD_ROOT);
    else close();
  }, [first, isThere, id, history, close]);
  if (!isThere) return null;
  const Layout = isMobile ? PrinterSettingsMobile : TabletPrinterSettings;
  const Screen = SCREENS[tab];
  return (
    <Layout printers={printers} printer={printer} tab={tab} close={close}>
      <Screen key={printer.id} printer={printer} />
    </Layout>
  );
};

const Pages = ({ close }: { readonly close: () => void }) => {
  const isAdding = useMatch({ path: WIZARD_ROOT }) !== null;
  if (isAdding) return <PrinterSetupWizard close={close} />;
  return <Routes routes={PAGES} fallback={<PrinterSettings close={close} />} />;
};

interface Props extends PopupProps {
  /** The page to open. By default it is that of the first printer. */
  readonly initialPath?: string;
}

/** The history of the settings that are open. */
let shown: History | undefined;

/** The pop-up with the state and the settings of all printers. */
export const PrinterSettingsModal = ({ initialPath = "/", complete }: Props) => {
  // Everybody may set up a printer. It takes minutes, in which whoever began it may be signed out.
  useIsForAll();
  const [history] = useState(() => {
    const own = createHistory(NO_WAY_BACK);
    own.startAt(initialPath);
    return own;
  });
  useEffect(() => {
    shown = history;
    return () => void (shown = undefined);
  }, [history]);
  const goBack = () => {
    const { key } = history.location;
    // Goes back, which keeps what was entered.
    history.goBack();
    if (history.location.key === key) history.unsaved.leave(complete);
  };
  return (
    <DialogBox size="full" accessibilityLabel={t("Printer Settings")} close={goBack}>
      <Router history={history}>
        <PromisePortal.Provider>
          <Pages close={complete} />
        </PromisePortal.Provider>
      </Router>
    </DialogBox>
  );
};

/**
 * Shows the printer settings. If they are open already, they go to the page, so that nobody has to close them twice.
 */
export async function showPrinterSettings(show: ShowPortalAsync, initialPath?: string): Promise<void> {
  if (!shown) await show(PrinterSettingsModal, { initialPath });
  else if (initialPath) shown.push(initialPath);
}
