import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";

// How a gateway is brought onto its network over Bluetooth: what the wizard asks for, and what has come of it. `hub` is the
// gateway's id in Bluetooth.

/** Searches hold the gateways that they find in this group. */
export const SENSOR_HUB_GROUP_ID = "SENSOR_HUBS";

/** What is done in this order, and how many sixths of the work that makes. */
export const HUB_STAGES = {
  domain: 1,
  networkName: 2,
  password: 3,
  network: 3,
  tokenReceived: 4,
  token: 5,
  finished: 6,
} as const;
type HubStage = keyof typeof HUB_STAGES;

/** By name. */
export type HubNetworks = Readonly<Record<string, { readonly supported?: boolean }>>;

export interface HubFailure {
  /** What people can tell our support, see `HUB_ERROR_FIND` and its neighbours. 0 where there is none. */
  readonly code: number;
  /** For the log. */
  readonly message: string;
}

interface GatewaySetupState {
  readonly stage: HubStage | null;
  /** Null until the gateway has told what it receives, or has had its time. */
  readonly networks: HubNetworks | null;
  /** Empty for gateways that have none. */
  readonly serialNumber: string;
  /** Others join their network only with the last command. */
  readonly isWifiConnectSupported: boolean;
  readonly failure: HubFailure | null;
}

const forHub = (hub: string) => ({ payload: { deviceUuid: hub } });

export const discoverSensorHubs = createAction("DISCOVER_SENSOR_HUBS");

// What is asked of one gateway. Each takes the place of the last.
export const selectSensorHub = createAction("SELECT_SENSOR_HUB", forHub);
/** Begins a new set-up. */
export const readHubWifi = createAction("READ_HUB_WIFI", forHub);
export const connectToWifi = createAction(
  "CONNECT_HUB_TO_WIFI",
  (hub: string, networkName: string, password: string) => ({
    payload: { deviceUuid: hub, networkName, password },
  }),
);
/** For gateways without a serial number, which the server knows by a token. */
export const configureHubToken = createAction("CONFIGURE_HUB_TOKEN", (hub: string, hubName: string) => ({
  payload: { deviceUuid: hub, hubName },
}));
/** For those that the server knows already. */
export const connectToKevra = createAction("CONNECT_HUB_TO_KEVRA", forHub);
export const disconnectHub = createAction("DISCONNECT_HUB", forHub);
/** Nothing is asked any more, and what went wrong is over. */
export const sensorsResetState = createAction("SENSORS_RESET");

export const hubStageReached = createAction<HubStage>("HUB_STAGE_REACHED");
export const hubNetworkList = createAction<HubNetworks>("HUB_NETWORK_LIST");
export const receivedSerialNumber = createAction<string>("HUB_SERIAL_NUMBER_RECEIVED");
export const setWifiConnectSupported = createAction<boolean>("HUB_WIFI_CONNECT_SUPPORTED");
export const hubFailed = createAction<HubFailure>("HUB_FAILED");

const initialState: GatewaySetupState = {
  stage: null,
  networks: null,
  serialNumber: "",
  isWifiConnectSupported: false,
  failure: null,
};

export const gatewaySetupReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(readHubWifi, () => initialState)
    .addCase(connectToWifi, (state) => ({ ...state, stage: "domain" as const }))
    .addCase(configureHubToken, (state) => ({ ...state, stage: "network" as const }))
    .addCase(connectToKevra, (state) => ({ ...state, stage: "network" as const }))
    .addCase(hubStageReached, (state, { payload: stage }) => ({ ...state, stage }))
    .addCase(hubNetworkList, (state, { payload: networks }) => ({ ...state, networks }))
    .addCase(receivedSerialNumber, (state, { payload: serialNumber }) => ({ ...state, serialNumber }))
    .addCase(setWifiConnectSupported, (state, { payload: isWifiConnectSupported }) => ({
      ...state,
      isWifiConnectSupported,
    }))
    // A gateway that has all it needs may hang up.
    .addCase(hubFailed, (state, { payload: failure }) =>
      state.stage === "finished" ? state : { ...state, failure },
    )
    .addCase(sensorsResetState, (state) => ({ ...state, failure: null })),
);

declare module "../../core/store/state" {
  interface State {
    /** Only while the sensors are on the screen. */
    readonly gatewaySetup?: GatewaySetupState;
  }
}

export const selectGatewaySetup = (state: State): GatewaySetupState => state.gatewaySetup ?? initialState;
