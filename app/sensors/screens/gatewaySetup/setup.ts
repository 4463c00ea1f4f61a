/** The steps in their order. */
export type ConfigurationStep = "DISCOVER" | "NETWORK" | "CONNECT_NETWORK" | "NAME" | "PROGRESS" | "SUCCESS";

/** What people have chosen and typed. It goes with the dialog, and the password with it. */
export interface GatewaySetup {
  readonly step: ConfigurationStep;
  /** The gateway's id in Bluetooth. Empty until one was picked. */
  readonly hub: string;
  /** Empty where the gateway, or the browser, keeps it to itself. */
  readonly hubWifiMacAddress: string;
  readonly networkName: string;
  /** It was not in the list. */
  readonly isNetworkTyped: boolean;
  readonly isNetworkOpen: boolean;
  readonly password: string;
  readonly hubName: string;
}

export const NEW_SETUP: GatewaySetup = {
  step: "DISCOVER",
  hub: "",
  hubWifiMacAddress: "",
  networkName: "",
  isNetworkTyped: false,
  isNetworkOpen: false,
  password: "",
  hubName: "",
};

export interface StepProps {
  readonly setup: GatewaySetup;
  readonly change: (changes: Partial<GatewaySetup>) => void;
  /** Closes the dialog without a question. */
  readonly close: () => void;
}

/** Where "Back" leads when a step has failed. Without a network chosen that is the list of gateways. */
export const getStepBefore = (step: ConfigurationStep): ConfigurationStep => {
  if (step === "PROGRESS") return "NAME";
  return step === "NAME" || step === "CONNECT_NETWORK" ? "NETWORK" : "DISCOVER";
};
