import type { Plugin } from "vite";

const LIBRARY = /\/react-native-web\//;
const PRESSES = /\/react-native-web\/dist\/modules\/usePressEvents\/index\.js/;
const NOTHING_TO_MEND =
  "react-native-web answers to presses in another way now. Does the first tap on a button work that was just enabled? Then vite/presses.ts can go.";

/**
 * Lets a button answer to presses as soon as it is drawn. The library updates its handlers in an effect, for which React
 * finds the time later: on a slow device, the first tap on a button that was just enabled would do nothing.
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
  // Fails as well when an update of the library has moved the file, since `transform` isn't called then.
  generateBundle() {
    const files = [...this.getModuleIds()];
    if (files.some((id) => LIBRARY.test(id)) && !files.some((id) => PRESSES.test(id)))
      this.error(NOTHING_TO_MEND);
  },
};
