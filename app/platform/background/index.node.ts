import { createListeners } from "../listeners";
import type { Background, BackgroundTask } from "./types";

export type * from "./types";

const tasks = createListeners<BackgroundTask>();

export const background: Background = {
  async configure({ onTask }) {
    tasks.add(onTask);
    return "available";
  },
};

export const testBackground = {
  /** Resolves when the application says that it has finished. */
  run: (taskId: string): Promise<void> =>
    new Promise((resolve) => tasks.tell({ taskId, finish: () => resolve() })),
};
