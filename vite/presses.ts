import type { Plugin } from "vite";

/**
 * A control takes what a press does, and whether it can be pressed, after the browser has shown it. On a busy device that is
 * much later, and whoever taps at once a button that has just come into use would tap it in vain.
 */
export const promptPresses: Plugin = {
  name: "prompt-presses",
  transform: {
    filter: { id: /\/react-native-web\/dist\/modules\/usePressEvents\/index\.js/ },
    handler: (code) => ({ code: code.replaceAll("useEffect", "useLayoutEffect"), map: null }),
  },
};
