/*
 * Shows the printer network test in a full-size dialog that carries its own history, so moving
 * between steps leaves the application's route alone. What the dialog holds is chosen in order:
 * without ports of its own the device gets a note, with access refused it gets a button to the
 * settings, and otherwise the step that fits the path. The test's reducer and saga come in with
 * NetworkTestModule, which wraps the router because the steps dispatch to it and read from it.
 * Every way out ends in complete().
 */
import { useEffect, useState } from "react";
import { type PopupProps, PromisePortal } from "../../components";
import { AppSettingsButton } from "../../components/AppSettingsButton";
import { DialogBox } from "../../components/DialogBox";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { StoreModules } from "../../components/StoreModules";
import { t } from "../../core/translator";
import { sockets } from "../../platform/sockets";
import { createHistory, NO_WAY_BACK, type RouteEntry, Router, Routes, useMatch } from "../../router";
import { getBrowserNote } from "./browserNote";
import { ConnectOption } from "./ConnectOption";
import { EnterIpAddress } from "./EnterIpAddress";
import { Host } from "./Host";
import { NetworkTestModule } from "./module";
import { NetworkTestResult } from "./NetworkTestResult";
import {
  NETWORK_TEST_CONNECT_OPTION,
  NETWORK_TEST_CONNECTION,
  NETWORK_TEST_HOST,
  NETWORK_TEST_INPUT_ADDRESS,
  NETWORK_TEST_RESULT,
  NETWORK_TEST_SELECTION,
} from "./paths";
import { Selection } from "./Selection";
import { TestConnection } from "./TestConnection";
import { TestStep } from "./TestStep";

const MODULES = [NetworkTestModule];

/**
 * Selection is missing here because it is the fallback: it stands at its own path and at any path
 * that matches no entry.
 */
const STEPS: readonly RouteEntry[] = [
  { path: NETWORK_TEST_HOST, component: Host },
  { path: NETWORK_TEST_CONNECT_OPTION, component: ConnectOption },
  { path: NETWORK_TEST_INPUT_ADDRESS, component: EnterIpAddress },
  { path: `${NETWORK_TEST_CONNECTION}/:ipAddress`, component: TestConnection },
];

const PrinterNetworkTestRoutes = ({ onClose }: { readonly onClose: () => void }) => {
  // The result is matched apart from STEPS because it takes onClose, which the entries of the
  // table don't pass on.
  const hasResult = useMatch({ path: NETWORK_TEST_RESULT }) !== null;
  if (hasResult) return <NetworkTestResult onClose={onClose} />;
  return <Routes routes={STEPS} fallback={<Selection onClose={onClose} />} />;
};

/** Whether the application may use the network. Android asks people first. */
const useIsAllowed = (): boolean => {
  // Starts as true, so the steps show while the answer is awaited. A refusal replaces them
  // afterwards.
  const [isAllowed, setIsAllowed] = useState(true);
  useEffect(() => {
    // Asked once for each time the dialog opens. A permission given later in the settings counts
    // from the next opening, as the text on the screen says.
    if (sockets.ownPorts) void sockets.isAvailable().then(setIsAllowed);
  }, []);
  return isAllowed;
};

/** Tests with a second device whether the network lets devices talk to each other, which printing needs. */
export const PrinterNetworkTestScreen = ({ complete }: PopupProps) => {
  // Stays open at a sign-out, which may happen while somebody fetches the other device.
  useIsForAll();
  const isAllowed = useIsAllowed();
  const close = () => complete();
  // The initialiser runs for the first render alone. A history made anew on each render would
  // throw people back to the selection.
  const [history] = useState(() => {
    const own = createHistory(NO_WAY_BACK);
    own.startAt(NETWORK_TEST_SELECTION);
    return own;
  });
  return (
    <DialogBox size="full" accessibilityLabel={t("Printer Network Test")} close={close}>
      <StoreModules modules={MODULES}>
        <Router history={history}>
          <PromisePortal.Provider>
            {!sockets.ownPorts ? (
              <TestStep
                onClose={close}
                title={t("A browser can't run this test")}
                description={getBrowserNote()}
              />
            ) : isAllowed ? (
              <PrinterNetworkTestRoutes onClose={close} />
            ) : (
              <TestStep
                onClose={close}
                title={t("Kevra may not reach other devices")}
                description={t("Allow it to find devices in your local network, then start the test again.")}
              >
                <AppSettingsButton />
              </TestStep>
            )}
          </PromisePortal.Provider>
        </Router>
      </StoreModules>
    </DialogBox>
  );
};
