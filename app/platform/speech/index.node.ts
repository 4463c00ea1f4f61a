import type { Speech } from "./types";

export type * from "./types";

const spoken: string[] = [];

export const speech: Speech = { speak: (text) => void spoken.push(text) };

export const testSpeech = {
  /** Takes what was said since the last call. */
  take: (): readonly string[] => spoken.splice(0),
};
