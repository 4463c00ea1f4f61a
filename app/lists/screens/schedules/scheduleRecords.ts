/*
 * Updates the Relay store after a schedule was created or deleted, so that the template's list
 * matches without being fetched again. Both functions take ids first and return the updater that
 * Relay calls with the store.
 */
import type { RecordSourceSelectorProxy } from "relay-runtime";

/** With what the screen asks for the schedules of a template, by which these find them in the record store. */
export const ACTIVE = { isActive: true };
const FIELD = "listSchedules";

export const addSchedule =
  (listId: string) =>
  (store: RecordSourceSelectorProxy): void => {
    const template = store.get(listId);
    const schedules = template?.getLinkedRecords(FIELD, { filter: ACTIVE });
    const schedule = store.getRootField("createListSchedule")?.getLinkedRecord("listSchedule");
    // Without a loaded list nothing is written, because a list of just the new schedule would pass
    // for the complete one.
    if (schedules && schedule)
      template?.setLinkedRecords([...schedules, schedule], FIELD, { filter: ACTIVE });
  };

export const removeSchedule =
  (listId: string, scheduleId: string) =>
  (store: RecordSourceSelectorProxy): void => {
    const template = store.get(listId);
    const schedules = template?.getLinkedRecords(FIELD, { filter: ACTIVE });
    // Without a payload for the deletion the list stays as it is.
    if (!schedules || !store.getRootField("deleteListSchedule")) return;
    const others = schedules.filter((schedule) => schedule?.getDataID() !== scheduleId);
    template?.setLinkedRecords(others, FIELD, { filter: ACTIVE });
  };
