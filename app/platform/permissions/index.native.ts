import { type Permission, PermissionsAndroid, Platform } from "react-native";
import type { Permissions } from "./types";

export type * from "./types";

const isAndroid = Platform.OS === "android";

export const permissions: Permissions = {
  check: async (name) => !isAndroid || PermissionsAndroid.check(name as Permission),
  request: async (name) => (isAndroid ? PermissionsAndroid.request(name as Permission) : "granted"),
};
