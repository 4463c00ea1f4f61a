import type { TypeMapping } from "../execution/mapping";
import { announcementTypes } from "./announcements";
import { checklistItemTypes } from "./checklistItems";
import { fileTypes } from "./files";
import { itemCountTypes } from "./itemCounts";
import { labelTypes } from "./labels";
import { libraryTypes } from "./library";
import { listTypes } from "./lists";
import { localizationTypes } from "./localization";
import { noteTypes } from "./notes";
import { notificationTypes } from "./notifications";
import { peopleTypes } from "./people";
import { printerTypes } from "./printers";
import { processTypes } from "./processes";
import { productTypes } from "./products";
import { scheduleTypes } from "./schedule";
import { sensorTypes } from "./sensors";
import { timeClockTypes } from "./timeClock";
import { workOrderTypes } from "./workOrders";

/** Where each object type of the schema comes from. An area adds its types here with one line. */
export const typeMappings: Readonly<Record<string, TypeMapping>> = {
  ...announcementTypes,
  ...checklistItemTypes,
  ...fileTypes,
  ...itemCountTypes,
  ...labelTypes,
  ...libraryTypes,
  ...listTypes,
  ...localizationTypes,
  ...noteTypes,
  ...notificationTypes,
  ...peopleTypes,
  ...printerTypes,
  ...processTypes,
  ...productTypes,
  ...scheduleTypes,
  ...sensorTypes,
  ...timeClockTypes,
  ...workOrderTypes,
};
