import { transformAsync } from "@babel/core";
import type { Plugin } from "vite";

/**
 * Prepares the functions that animations and gestures run in a thread of their own ("worklets"). For phones, Metro's
 * preset does that. Only modules that have such functions are transformed, since it takes time.
 */
export const worklets: Plugin = {
  name: "worklets",
  transform: {
    filter: { id: /\.[cm]?[jt]sx?$/, code: /react-native-(worklets|reanimated)|(["'])worklet\2/ },
    async handler(source, filename) {
      const options = { filename, babelrc: false, configFile: false, compact: false, sourceMaps: true };
      const made = await transformAsync(source, { ...options, plugins: ["react-native-worklets/plugin"] });
      return made?.code ? { code: made.code, map: made.map } : null;
    },
  },
};
