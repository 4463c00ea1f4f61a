import { setStringAsync } from "expo-clipboard";
import type { Clipboard } from "./types";

export type * from "./types";

export const clipboard: Clipboard = {
  async write(text) {
    if (!(await setStringAsync(text))) throw new Error("The system did not take the text");
  },
};
