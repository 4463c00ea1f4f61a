import type { DisplayTime, ListSchedule } from "./schedule";

/**
 * Gives each other time of a schedule one of its own, before that schedule is changed to one time alone or deleted.
 * `done` has the ids of those that were made: when one fails, the next try makes only the rest.
 */
export const splitGroup = async (
  { displayTimes }: Pick<ListSchedule, "displayTimes">,
  changedId: string | undefined,
  done: Set<string>,
  create: (time: DisplayTime) => Promise<unknown>,
): Promise<void> => {
  for (const time of displayTimes) {
    if (time.id === changedId || done.has(time.id)) continue;
    await create(time);
    done.add(time.id);
  }
};
