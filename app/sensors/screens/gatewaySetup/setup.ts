/** The steps of the set-up, in their order. */
export type ConfigurationStep = "DISCOVER" | "NETWORK" | "CONNECT_NETWORK" | "NAME" | "PROGRESS" | "SUCCESS";

/** What people have chosen and typed. Only the dialog holds it, so that the password goes when it closes. */
export interface GatewaySetup {
  readonly step: ConfigurationStep;
  /** The gateway's Bluetooth id, or an empty text until one is chosen. */
  readonly hub: string;
  /** Empty where the gateway or the browser doesn't tell it. */
  readonly hubWifiMacAddress: string;
  readonly networkName: string;
  /** The network wasn't in the list, so somebody has typed its name. */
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

/** Where "Back" leads when a step has failed. Before a network is chosen, that is the list of gateways. */
export const getStepBefore = (step: ConfigurationStep): ConfigurationStep => {
  if (step === "PROGRESS") return "NAME";
  return step === "NAME" || step === "CONNECT_NETWORK" ? "NETWORK" : "DISCOVER";
};
