import {
  addExpirationListener,
  BackgroundTaskResult,
  BackgroundTaskStatus,
  getStatusAsync,
  registerTaskAsync,
} from "expo-background-task";
import { defineTask } from "expo-task-manager";
import type { Background } from "./types";

export type * from "./types";

const NAME = "kevra-background";

export const background: Background = {
  async configure({ interval, onTask, onTimeout }) {
    defineTask(
      NAME,
      () =>
        new Promise((resolve) =>
          onTask({ taskId: NAME, finish: () => resolve(BackgroundTaskResult.Success) }),
        ),
    );
    addExpirationListener(() => onTimeout(NAME));
    const status = await getStatusAsync();
    if (status === BackgroundTaskStatus.Restricted) return "restricted";
    await registerTaskAsync(NAME, { minimumInterval: interval });
    return "available";
  },
};
