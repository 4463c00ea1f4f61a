import { announcementFields } from "./announcements";
import { checklistItemFields } from "./checklistItems";
import { labelFields } from "./labels";
import { libraryFields } from "./library";
import { listFields } from "./lists";
import { noteFields } from "./notes";
import { peopleFields } from "./people";
import { printerFields } from "./printers";
import { productFields } from "./products";
import type { RootField } from "./rootField";
import { timeClockFields } from "./timeClock";
import { workOrderFields } from "./workOrders";

/** The fields of Query that the device answers. An area adds its fields here with one line. `node` needs no entry. */
export const rootFields: Readonly<Record<string, RootField>> = {
  ...announcementFields,
  ...checklistItemFields,
  ...labelFields,
  ...libraryFields,
  ...listFields,
  ...noteFields,
  ...peopleFields,
  ...printerFields,
  ...productFields,
  ...timeClockFields,
  ...workOrderFields,
};
