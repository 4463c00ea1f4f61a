import type { Plugin } from "vite";

/**
 * A button that is drawn anew, such as one that is enabled again, would answer to presses as before until React finds the
 * time for effects. On a slow device somebody taps it earlier, and nothing happens.
 */
export const promptPresses: Plugin = {
  name: "prompt-presses",
  transform: {
    filter: { id: /react-native-web\/dist\/modules\/usePressEvents\/index\.js/ },
    handler: (code) => ({ code: code.replaceAll("useEffect", "useLayoutEffect"), map: null }),
  },
};
