import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";

/** The two kinds of connections that are tested. The fields hold their results. */
type Way = "tcpConnectionPassed" | "udpConnectionPassed";

type NetworkTestState = Readonly<Record<Way, boolean>> & {
  readonly isTesting: boolean;
  /** The address of the device that answers, as it was scanned or typed. */
  readonly remoteIpAddress: string | null;
};

declare module "../../core/store/state" {
  interface State {
    readonly networkTest: NetworkTestState;
  }
}

export const startNetworkTest = createAction<string>("START_NETWORK_TEST");
export const stopNetworkTest = createAction("STOP_NETWORK_TEST");
export const updateConnectionTest = createAction("UPDATE_CONNECTION_TEST", (key: Way, value: boolean) => ({
  payload: { key, value },
}));

const initialState: NetworkTestState = {
  isTesting: false,
  remoteIpAddress: null,
  tcpConnectionPassed: false,
  udpConnectionPassed: false,
};

/** The results of the last test are kept until there are new ones. */
export const networkTestReducer = createReducer(initialState, (on) =>
  on
    .addCase(startNetworkTest, (state, { payload }) => ({
      ...state,
      isTesting: true,
      remoteIpAddress: payload,
    }))
    .addCase(stopNetworkTest, (state) => ({ ...state, isTesting: false, remoteIpAddress: null }))
    .addCase(updateConnectionTest, (state, { payload: { key, value } }) => ({ ...state, [key]: value })),
);

export const selectIsTestingNetwork = (state: State): boolean => state.networkTest.isTesting;
export const selectRemoteIpAddress = (state: State): string | null => state.networkTest.remoteIpAddress;
export const selectTcpConnectionPassed = (state: State): boolean => state.networkTest.tcpConnectionPassed;
export const selectUdpConnectionPassed = (state: State): boolean => state.networkTest.udpConnectionPassed;
