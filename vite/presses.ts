import type { Plugin } from "vite";

const LIBRARY = /\/react-native-web\//;
const PRESSES = /\/react-native-web\/dist\/modules\/usePressEvents\/index\.js/;
const NOTHING_TO_MEND =
  "react-native-web answers to presses in another way now. Does the first tap on a button work that was just enabled? Then vite/presses.ts can go.";

/**
 * A button that is drawn anew, such as one that is enabled again, would answer to presses as before until React finds the
 * time for effects. On a slow device somebody taps it earlier, and nothing happens.
 */
export const promptPresses: Plugin = {
  name: "prompt-presses",
  transform: {
    filter: { id: PRESSES },
    handler(code) {
      if (!code.includes("useEffect")) this.error(NOTHING_TO_MEND);
      return { code: code.replaceAll("useEffect", "useLayoutEffect"), map: null };
    },
  },
  generateBundle() {
    const files = [...this.getModuleIds()];
    if (files.some((id) => LIBRARY.test(id)) && !files.some((id) => PRESSES.test(id)))
      this.error(NOTHING_TO_MEND);
  },
};
