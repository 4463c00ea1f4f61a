/*
 * Checks which menu options an item gets, and in which order. Each row changes a plain base
 * situation in a few places, and optionsFor merges the changes and joins the result with spaces. A
 * row therefore fails when an option is missing, added or moved.
 */
import { expect, test } from "vitest";
import { getAvailableOptions, type MenuSituation } from "./options";

/**
 * A person without special rights, in a list that is assigned to nobody. The previous assignee is
 * there from the start, so the rows for managers need no extra setting.
 */
const situation = {
  listInstance: { assignedPerson: null, sourceItemResult: null },
  authedPersonId: "me",
  isMultiPhotoEnabled: true,
  isMeasuredBySensor: false,
  isSensorAdmin: false,
  isDeviceAdmin: false,
  hasManageAccess: false,
  hasPreviousAssignee: true,
};

interface Given {
  readonly result?: object;
  readonly template?: object;
  readonly list?: object;
  readonly rights?: Partial<MenuSituation>;
}

/**
 * The cast lets the rows leave out fields of the records, so the compiler does not notice when a
 * rule begins to read a field that is absent here.
 */
const optionsFor = ({ result, template, list, rights }: Given) => {
  // Required by default, which keeps NA out of the rows that do not set isRequired to false. The
  // template is put in after the result's fields, so changes to it have to be given as template.
  const itemTemplate = { type: "CHECKMARK", isRequired: true, naType: "NA", ...template };
  return getAvailableOptions({
    ...situation,
    ...rights,
    listInstance: { ...situation.listInstance, ...list },
    itemResult: { id: "item", completionTimestamp: null, ...result, itemTemplate },
  } as unknown as MenuSituation).join(" ");
};

/**
 * A rule with a required corrective action. It takes CLEAR away while the item is open, and a
 * completionTimestamp of 1 is enough to bring it back.
 */
const required = {
  rules: [
    {
      actions: [
        {
          id: "r",
          type: "CREATE_CORRECTIVE_ACTION_LIST_INSTANCE",
          isRequired: true,
          variables: JSON.stringify({ listTemplateId: "l" }),
        },
      ],
    },
  ],
};
/**
 * Allows manual entry, so MANUAL_OVERRIDE stays out. Whether CONNECT_SENSOR appears depends on the
 * sensorZone and the rights in the row.
 */
const sensor = { type: "MEASUREMENT", sensorEnabled: true, unit: "FAHRENHEIT", manualEntryEnabled: true };

// Some rows guard an edge: a resultDouble of 0 counts as a value and rules out NA, and an optional
// item of somebody else loses both CLEAR and NA.
test.each<[string, Given, string]>([
  ["any item", {}, "LOGBOOK_ENTRY CLEAR"],
  ["optional", { template: { isRequired: false } }, "LOGBOOK_ENTRY CLEAR NA"],
  ["marked N/A", { template: { isRequired: false }, result: { isMarkedNA: true } }, "LOGBOOK_ENTRY CLEAR"],
  ["submitted", { template: { isRequired: false }, result: { isSwept: true } }, "LOGBOOK_ENTRY"],
  [
    "photo",
    { template: { type: "PHOTO", allowGalleryImage: true } },
    "TAKE_PHOTO UPLOAD_PHOTO LOGBOOK_ENTRY CLEAR",
  ],
  ["photos of any item", { template: { allowGalleryImage: true } }, "UPLOAD_PHOTO LOGBOOK_ENTRY CLEAR"],
  [
    "photos switched off",
    { template: { type: "PHOTO" }, rights: { isMultiPhotoEnabled: false } },
    "LOGBOOK_ENTRY CLEAR",
  ],
  ["filled in by the system", { template: { isAutoComplete: true } }, "LOGBOOK_ENTRY"],
  [
    "filled in by the system with a value",
    { template: { isAutoComplete: true, isRequired: false }, result: { resultDouble: 0 } },
    "LOGBOOK_ENTRY",
  ],
  ["open with a required action", { template: required }, "LOGBOOK_ENTRY"],
  [
    "done with a required action",
    { template: required, result: { completionTimestamp: 1 } },
    "LOGBOOK_ENTRY CLEAR",
  ],
  ["in a list that doesn't apply", { list: { sourceItemResult: { isMarkedNA: true } } }, "LOGBOOK_ENTRY"],
  [
    "assigned to somebody else",
    { template: { isRequired: false }, result: { itemAssignment: { assignedPerson: { id: "other" } } } },
    "LOGBOOK_ENTRY",
  ],
  [
    "without a sensor",
    { template: sensor, rights: { isSensorAdmin: true } },
    "LOGBOOK_ENTRY CLEAR CONNECT_SENSOR",
  ],
  [
    "with a sensor",
    {
      template: { ...sensor, sensorZone: { id: "z" } },
      rights: { isSensorAdmin: true, isMeasuredBySensor: true },
    },
    "LOGBOOK_ENTRY RECORD_ALL CLEAR",
  ],
  [
    "measured by probe only",
    { template: { type: "MEASUREMENT", manualEntryEnabled: false }, rights: { isDeviceAdmin: true } },
    "LOGBOOK_ENTRY CLEAR MANUAL_OVERRIDE",
  ],
  [
    "for managers",
    { rights: { hasManageAccess: true } },
    "LOGBOOK_ENTRY CLEAR ASSIGN_TO ASSIGN_TO_PREVIOUS_ASSIGNEE",
  ],
  [
    "in an assigned list, for managers",
    { rights: { hasManageAccess: true }, list: { assignedPerson: { id: "other" } } },
    "LOGBOOK_ENTRY CLEAR",
  ],
])("%s", (_name, given, options) => {
  expect(optionsFor(given)).toBe(options);
});
