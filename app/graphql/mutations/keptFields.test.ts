/*
 * Checks that mutations store the plain fields of their input. For each mutation it reads the
 * input type from the schema, gives every text and number field a value of its own, runs the
 * mutation and looks for those values in the tables that were marked as changed. A field added to
 * the schema is therefore tested without a change here, as long as its name does not match
 * NOT_STORED_HERE.
 */
import { getNamedType, isInputObjectType } from "graphql";
import { beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { locationWith } from "../../testing/locationWith.node";
import { idOf } from "../../testing/people";
import { getSchema } from "../execution/schema";

// Resolvers copy each field by hand, and a forgotten one would be lost without a word.

/** Of every row, so that its type is all that a mutation has to name. */
const id = idOf("row");

/**
 * A label is a row of DateCode and a work order template is a row of ListTemplate, so those two
 * types have no table of their own name here.
 */
const { mutate, rows, marks } = locationWith({
  Person: [{ id }],
  Announcement: [{ id }],
  ClockPunch: [{ id, parentId: id, personId: id }],
  ShiftActivity: [{ id, clockPunchId: id }],
  DateCode: [{ id }],
  PrepList: [{ id }],
  ListTemplate: [{ id, listType: "WORK_ORDER" }],
  ItemTemplate: [{ id, parentId: id, listId: id }],
  AdHocItemTemplate: [{ itemTemplateId: id, listTemplateId: id, active: 1 }],
  ListInstance: [{ id, listId: id, rootListInstanceId: id }],
  Note: [{ id, authorId: id }],
  Printer: [{ id }],
  SensorHub: [{ id }],
  ItemResult: [{ id, itemTemplateId: id, listInstanceId: id }],
  WorkOrderInstance: [{ id, listId: id }],
  WorkOrderInstanceProperty: [{ id, itemTemplateId: id, listInstanceId: id }],
});
beforeEach(() => marks());

/** Files are tested where they are kept. */
const NOT_STORED_HERE = /path$|^profilePic|^fileExtension$|^clientMutationId$/i;

/**
 * Counts on through all cases, so a value left by an earlier mutation cannot pass for one of the
 * present case. The numbers also stay below 2,147,483,647, the largest Int that GraphQL takes.
 */
let last = 1_111_111_000;

// The second entry maps id fields to the type that their global id must name. The third holds
// values that cannot be made up from a number, such as enums, lists and nested objects.
test.each([
  ["addActionToNote", { noteId: "Note" }],
  [
    "assignListItem",
    { resultId: "ItemResult", itemTemplateId: "ItemTemplate", selectedPersonId: "Person" },
    { assignmentConfig: { assignmentAction: "PERMANENT" } },
  ],
  ["clockIn", { personId: "Person" }],
  ["clockOut", { id: "ClockPunch" }],
  ["createAnnouncementConfirmation", { personId: "Person", announcementId: "Announcement" }],
  ["createListInstance", { listTemplateId: "ListTemplate" }],
  ["createNote", {}],
  ["createPerson", {}, { roleIds: [] }],
  ["createPrinter", {}],
  ["createShiftActivity", { clockPunchId: "ClockPunch" }, { type: "BREAK" }],
  ["createWorkOrderInstance", { workOrderTemplateId: "WorkOrderTemplate" }],
  ["updateDevice", {}],
  ["updateLabel", { id: "Label" }],
  ["updateListInstance", { id: "ListInstance" }],
  ["updateNote", { id: "Note" }],
  ["updatePerson", { id: "Person" }],
  ["updatePrepListSales", { id: "PrepList" }],
  ["updatePrinter", { id: "Printer" }],
  ["updateSensorHubName", { id: "SensorHub" }],
  ["updateShiftActivity", { id: "ShiftActivity" }],
  ["updateWorkOrderInstance", { id: "WorkOrderInstance" }],
  ["updateWorkOrderInstanceProperty", { id: "WorkOrderInstanceProperty" }, { property: 5 }],
] as const)("%s stores each text and number that it is given", async (name, types, others: object = {}) => {
  // An unknown mutation leaves no type here and fails on the next line with its name.
  const type = getNamedType(getSchema().getMutationType()?.getFields()[name]?.args[0]?.type);
  if (!isInputObjectType(type)) throw new Error(`${name} has no input`);
  const given = Object.values(type.getFields()).flatMap((field) => {
    const kind = getNamedType(field.type).name;
    if (!["String", "Int", "Float"].includes(kind) || NOT_STORED_HERE.test(field.name)) return [];
    // The first field of the run gets 1111111001, as a number or as the text of the same digits.
    last += 1;
    // As digits, a text can also be a telephone number.
    return [[field.name, kind === "String" ? String(last) : last] as const];
  });
  const ids = Object.entries(types).map(([field, of]) => [field, toGlobalId(of, id)] as const);
  // Later entries win: ids replace generated values of the same name, and the case's own values
  // replace both.
  await mutate(`${name} { clientMutationId }`, { ...Object.fromEntries([...given, ...ids]), ...others }, id);

  const changed = await Promise.all(
    [...new Set(await marks())].map((table) => rows(`SELECT * FROM ${table}`)),
  );
  // Values are compared as text and without their column, since a field may be stored under
  // another name or type.
  const stored = new Set(changed.flat().flatMap((row) => Object.values(row).map(String)));
  // Comparing names instead of a count makes a failure say which fields were lost.
  expect(given.filter(([, value]) => !stored.has(String(value))).map(([field]) => field)).toEqual([]);
});
