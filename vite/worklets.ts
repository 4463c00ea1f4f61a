import { transformAsync } from "@babel/core";
import type { Plugin } from "vite";

/**
 * Animations and gestures run functions apart from the rest of the application, which have to be made ready for it.
 * Metro's preset does that for phones. Few modules have such functions, so only those take the time.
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
