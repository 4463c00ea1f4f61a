import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";

// The state of setting up a gateway over Bluetooth: what the wizard asks for, and how that went. `hub` is the gateway's
// Bluetooth id.

/** The group in which searches keep the gateways that they find. */
export const SENSOR_HUB_GROUP_ID = "SENSOR_HUBS";

/** The stages in their order, and how many sixths of the work are done with each. */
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

/** The networks by name. */
export type HubNetworks = Readonly<Record<string, { readonly supported?: boolean }>>;

export interface HubFailure {
  /** The number that people can tell our support, see `HUB_ERROR_FIND` and its neighbours. 0 where there is none. */
  readonly code: number;
  /** Only for the log. */
  readonly message: string;
}

interface GatewaySetupState {
  readonly stage: HubStage | null;
  /** Null until the gateway has told which networks it receives, or has taken too long. */
  readonly networks: HubNetworks | null;
  /** Empty for gateways without one. */
  readonly serialNumber: string;
  /** Gateways without this command join their network only with the last one. */
  readonly isWifiConnectSupported: boolean;
  readonly failure: HubFailure | null;
}

const forHub = (hub: string) => ({ payload: { deviceUuid: hub } });

export const discoverSensorHubs = createAction("DISCOVER_SENSOR_HUBS");

// Requests to one gateway. A new request ends the one before.
export const selectSensorHub = createAction("SELECT_SENSOR_HUB", forHub);
/** Begins a new set-up, and asks for the networks. */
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
/** For gateways that the server knows by their serial number. */
export const connectToKevra = createAction("CONNECT_HUB_TO_KEVRA", forHub);
export const disconnectHub = createAction("DISCONNECT_HUB", forHub);
/** Ends the present request, and forgets its failure. */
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
    // A gateway that is set up may disconnect, which is no failure then.
    .addCase(hubFailed, (state, { payload: failure }) =>
      state.stage === "finished" ? state : { ...state, failure },
    )
    .addCase(sensorsResetState, (state) => ({ ...state, failure: null })),
);

declare module "../../core/store/state" {
  interface State {
    /** Missing unless the sensors are on the screen. */
    readonly gatewaySetup?: GatewaySetupState;
  }
}

export const selectGatewaySetup = (state: State): GatewaySetupState => state.gatewaySetup ?? initialState;
