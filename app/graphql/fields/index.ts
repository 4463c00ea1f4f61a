import { announcementFields } from "./announcements";
import { checklistItemFields } from "./checklistItems";
import { libraryFields } from "./library";
import { listFields } from "./lists";
import { noteFields } from "./notes";
import { peopleFields } from "./people";
import { timeClockFields } from "./timeClock";
import { workOrderFields } from "./workOrders";
import type { RootField } from "./rootField";

export { queryListInstancesBasedOnMode } from "./listInstancesFilter";

/** The fields of Query that the device answers. An area adds its fields here with one line. `node` needs no entry. */
export const rootFields: Readonly<Record<string, RootField>> = {
  ...announcementFields,
  ...checklistItemFields,
  ...libraryFields,
  ...listFields,
  ...noteFields,
  ...peopleFields,
  ...timeClockFields,
  ...workOrderFields,
};
