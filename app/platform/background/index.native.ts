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
    let finish = () => {};
    defineTask(
      NAME,
      () =>
        new Promise((resolve) => {
          finish = () => resolve(BackgroundTaskResult.Success);
          onTask({ taskId: NAME, finish });
        }),
    );
    addExpirationListener(() => {
      onTimeout(NAME);
      finish();
    });
    const status = await getStatusAsync();
    if (status === BackgroundTaskStatus.Restricted) return "restricted";
    await registerTaskAsync(NAME, { minimumInterval: interval });
    return "available";
  },
};
