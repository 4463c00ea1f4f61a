import { existsSync } from "node:fs";
import type { PlayOptions, Sounds } from "./types";

export type * from "./types";

const played: string[] = [];
let canPlay = true;

const untilAborted = ({ repeat, signal }: PlayOptions) =>
  new Promise<void>((resolve) => {
    if (!repeat || signal?.aborted) resolve();
    else signal?.addEventListener("abort", () => resolve());
  });

export const sounds: Sounds = {
  async load(file) {
    if (!existsSync(`assets/public/sounds/${file}`)) throw new Error(`There is no sound ${file}`);
    return {
      async play(options = {}) {
        played.push(file);
        if (canPlay) await untilAborted(options);
        return canPlay;
      },
    };
  },
};

export const testSounds = {
  /** Takes what was played since the last call. */
  take: (): readonly string[] => played.splice(0),
  /** False for a device that cannot decode them. */
  set: (canBePlayed: boolean): void => void (canPlay = canBePlayed),
};
