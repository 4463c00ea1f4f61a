import { type Permission, PermissionsAndroid, Platform } from "react-native";
import { askInTurn } from "./askInTurn";
import type { PermissionAnswer, Permissions } from "./types";

export type * from "./types";

/** The first version of Android that knows each permission. An older one would say no, though it allows everything. */
const SINCE: Readonly<Record<string, number>> = {
  "android.permission.BLUETOOTH_SCAN": 31,
  "android.permission.BLUETOOTH_CONNECT": 31,
  "android.permission.ACCESS_LOCAL_NETWORK": 37,
};

const isAsked = (name: string): boolean =>
  Platform.OS === "android" && Platform.Version >= (SINCE[name] ?? 0);

const EXACT_POSITION = "android.permission.ACCESS_FINE_LOCATION";

/** Some versions of Android ignore a request for the exact position that doesn't name the rough one too. */
const requestPosition = async (): Promise<PermissionAnswer> => {
  const answers = await PermissionsAndroid.requestMultiple([
    EXACT_POSITION,
    "android.permission.ACCESS_COARSE_LOCATION",
  ]);
  return answers[EXACT_POSITION];
};

const request = (name: string): Promise<PermissionAnswer> =>
  name === EXACT_POSITION ? requestPosition() : PermissionsAndroid.request(name as Permission);

const check = async (name: string): Promise<boolean> =>
  !isAsked(name) || PermissionsAndroid.check(name as Permission);

export const permissions: Permissions = {
  check,
  request: async (name) =>
    isAsked(name)
      ? askInTurn(
          () => request(name),
          async () => ((await check(name)) ? "granted" : "denied"),
        )
      : "granted",
};
