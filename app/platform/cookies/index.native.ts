import CookieManager from "@preeternal/react-native-cookie-manager";
import type { Cookies } from "./types";

export type * from "./types";

export const cookies: Cookies = {
  clear: async () => {
    await CookieManager.clearAllStores();
  },
};
