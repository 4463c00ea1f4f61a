import { type Permission, PermissionsAndroid, Platform } from "react-native";
import type { Permissions } from "./types";

export type * from "./types";

/** The first version of Android that knows each permission. An older one would say no, though it allows everything. */
const SINCE: Readonly<Record<string, number>> = {
  "android.permission.BLUETOOTH_SCAN": 31,
  "android.permission.BLUETOOTH_CONNECT": 31,
  "android.permission.ACCESS_LOCAL_NETWORK": 37,
};

const isAsked = (name: string): boolean =>
  Platform.OS === "android" && Platform.Version >= (SINCE[name] ?? 0);

export const permissions: Permissions = {
  check: async (name) => !isAsked(name) || PermissionsAndroid.check(name as Permission),
  request: async (name) => (isAsked(name) ? PermissionsAndroid.request(name as Permission) : "granted"),
};
