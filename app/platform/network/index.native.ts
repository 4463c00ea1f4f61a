import { NativeModule, requireOptionalNativeModule } from "expo";
import { requestForegroundPermissionsAsync } from "expo-location";
import {
  NetworkStateType,
  type NetworkState as SystemState,
  addNetworkStateListener,
  getIpAddressAsync,
  getNetworkStateAsync,
} from "expo-network";
import { Platform } from "react-native";
import type { Network, NetworkState, NetworkType } from "./types";

export type * from "./types";

declare class WifiModule extends NativeModule {
  getName(): Promise<string | null>;
  /** Only on an iPhone. */
  isLocalNetworkAllowed(): Promise<boolean>;
}

const wifi = requireOptionalNativeModule<WifiModule>("KevraWifi");

const isIos = Platform.OS === "ios";

const typeOf = (type: NetworkStateType | undefined): NetworkType => {
  switch (type) {
    case NetworkStateType.NONE:
      return "none";
    case NetworkStateType.CELLULAR:
      return "cellular";
    case NetworkStateType.UNKNOWN:
    case undefined:
      return "unknown";
    default:
      return "wifi";
  }
};

const stateOf = ({ type }: SystemState): NetworkState => ({ type: typeOf(type) });

const NO_ADDRESS = "0.0.0.0";

export const network: Network = {
  current: async () => stateOf(await getNetworkStateAsync()),
  subscribe(listener) {
    let last: NetworkType | undefined;
    const report = (system: SystemState) => {
      const state = stateOf(system);
      if (state.type === last) return;
      last = state.type;
      listener(state);
    };
    const subscription = addNetworkStateListener(report);
    let isListening = true;
    // A change that came meanwhile is newer than this answer.
    void getNetworkStateAsync().then(
      (system) => isListening && last === undefined && report(system),
      () => isListening && last === undefined && listener({ type: "unknown" }),
    );
    return () => {
      isListening = false;
      subscription.remove();
    };
  },
  async ipAddress() {
    const address = await getIpAddressAsync();
    return address === NO_ADDRESS ? null : address;
  },
  async wifiName() {
    if (isIos) await requestForegroundPermissionsAsync();
    return (await wifi?.getName()) || null;
  },
  isLocalNetworkAllowed: wifi && isIos ? () => wifi.isLocalNetworkAllowed() : null,
};
