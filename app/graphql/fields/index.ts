import { announcementFields } from "./announcements";
import { checklistItemFields } from "./checklistItems";
import { listFields } from "./lists";
import { noteFields } from "./notes";
import { peopleFields } from "./people";
import type { RootField } from "./rootField";

export { queryListInstancesBasedOnMode } from "./listInstancesFilter";

/** The fields of Query that the device answers. An area adds its fields here with one line. `node` needs no entry. */
export const rootFields: Readonly<Record<string, RootField>> = {
  ...announcementFields,
  ...checklistItemFields,
  ...listFields,
  ...noteFields,
  ...peopleFields,
};
