import { type ComponentType, useLayoutEffect, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { useForgetAtPersonChange } from "../../../auth/useForgetAtPersonChange";
import type { PopupProps } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import { StoreModules } from "../../../components/StoreModules";
import { useUnsaved } from "../../../components/useUnsaved";
import { HUB_ERROR_CONNECT_WIFI } from "../../../core/equipment";
import { t } from "../../../core/translator";
import { sensorsModules } from "../../modules";
import { disconnectHub, selectGatewaySetup, sensorsResetState } from "../../state/gatewaySetup";
import { ChooseNetworkPage } from "./ChooseNetworkPage";
import { ConnectWifiProgressPage } from "./ConnectWifiProgressPage";
import { DiscoverHubPage } from "./DiscoverHubPage";
import { FailedPage } from "./FailedPage";
import { NameHubPage } from "./NameHubPage";
import { ProgressPage } from "./ProgressPage";
import { type ConfigurationStep, type GatewaySetup, NEW_SETUP, type StepProps } from "./setup";
import { SuccessPage } from "./SuccessPage";

/** Connects a gateway to the Wi-Fi network and to the server, over Bluetooth. */
export const AddBTGatewayModal = ({ cancel }: Pick<PopupProps, "cancel">) => (
  // Keeps the store's modules by itself, since the dialog may outlast the screen that opened it.
  <StoreModules modules={sensorsModules}>
    <Wizard close={cancel} />
  </StoreModules>
);

const PAGES: Readonly<Record<ConfigurationStep, ComponentType<StepProps>>> = {
  DISCOVER: DiscoverHubPage,
  NETWORK: ChooseNetworkPage,
  CONNECT_NETWORK: ConnectWifiProgressPage,
  NAME: NameHubPage,
  PROGRESS: ProgressPage,
  SUCCESS: SuccessPage,
};

const getTitle = (step: ConfigurationStep): string => {
  switch (step) {
    case "DISCOVER":
      return t("Choose a gateway");
    case "NETWORK":
    case "CONNECT_NETWORK":
      return t("Connect Gateway to Wifi");
    case "NAME":
      return t("Name Gateway");
    case "PROGRESS":
      return t("Connecting Gateway to WiFi");
    case "SUCCESS":
      return t("Success");
  }
};

const getFailureTitle = (code: number): string =>
  code === HUB_ERROR_CONNECT_WIFI ? t("Network Connection Error") : t("Hub Connection Error");

const Wizard = ({ close }: Pick<StepProps, "close">) => {
  const dispatch = useDispatch();
  const [setup, setSetup] = useState(NEW_SETUP);
  const { failure } = useSelector(selectGatewaySetup);
  const { hub, step, password, hubName } = setup;
  const change = (changes: Partial<GatewaySetup>) => setSetup((current) => ({ ...current, ...changes }));
  useForgetAtPersonChange(() =>
    change({ password: "", step: step === "CONNECT_NETWORK" ? "NETWORK" : step }),
  );
  const isBegun = step !== "SUCCESS" && (password !== "" || hubName !== "");
  useUnsaved(isBegun);
  // Another admin may finish it, who could not find the gateway while this dialog is connected to it.
  useIsForAll(isBegun);
  // A layout effect, as its end has to reach the tasks before they stop. It disconnects the gateway, which nobody else
  // could find otherwise, and forgets its failure, which doesn't concern the next one.
  useLayoutEffect(() => {
    if (!hub) return undefined;
    return () => {
      dispatch(disconnectHub(hub));
      dispatch(sensorsResetState());
    };
  }, [dispatch, hub]);

  const Page = PAGES[step];
  const hasFailed = hub !== "" && failure !== null;
  return (
    <DialogBox
      title={hasFailed ? getFailureTitle(failure.code) : getTitle(step)}
      close={close}
      staysWhenPressedBeside
    >
      {hasFailed ? (
        <FailedPage setup={setup} change={change} close={close} failure={failure} />
      ) : (
        <Page setup={setup} change={change} close={close} />
      )}
    </DialogBox>
  );
};
