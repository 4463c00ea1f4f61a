import type { Clipboard } from "./types";

export type * from "./types";

export const clipboard: Clipboard = {
  write: (text) => navigator.clipboard.writeText(text),
};
