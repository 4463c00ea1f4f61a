/*
 * Runs the work-order mutations against a local database and checks both the payloads and the rows
 * they leave. Before each test a location gets one template with eight items and one order, whose
 * global id is kept in `id`; `run` sends a mutation and `answer` fills in one property. The clock
 * is driven by hand, so times can be compared exactly. Marks are forgotten just before the order
 * is created, so that the first test sees only what creating it touched.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { ItemType } from "../../database/entities";
import { files } from "../../platform/files";
import { driveClock } from "../../testing/clock";
import { addTemplate } from "../../testing/lists.node";
import {
  forgetMarks,
  insert,
  leaveLocation,
  marks,
  openLocation,
  PERSON,
  query,
} from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { writeMutation } from "../../testing/writeMutation";
import { executeLocal } from "../execution";

const HOUR = 3_600_000;
const mode = { mode: "LOCATION", id: toGlobalId("Location", idOf("loc")) };
const template = toGlobalId("WorkOrderTemplate", idOf("repair"));

let id: string;
/**
 * The clock takes milliseconds and the database keeps seconds: 100 hours are 360,000,000 ms, which
 * gives the 360_000 that the tests expect.
 */
const clock = driveClock(100 * HOUR);

async function run(field: string, selection: string, input: object) {
  const { data, errors } = await executeLocal({
    text: writeMutation(`${field} { ${selection} }`).text,
    variables: { input: { mode, ...input } },
    context: { personId: PERSON, deviceId: idOf("dev") },
  });
  // Thrown so that tests can wait for a refusal with `rejects`; only the first message is kept.
  if (errors) throw new Error(errors[0]?.message);
  return data?.[field] as Readonly<Record<string, unknown>>;
}

const create = (input: object = {}) =>
  run("createWorkOrderInstance", "workOrderInstance { id name referenceId assignedPerson { firstName } }", {
    workOrderTemplateId: template,
    name: "Fryer",
    ...input,
  });

/**
 * Finds the property through the item template it was made from. The first row is taken, which is
 * unambiguous while the order from `beforeEach` is the only one.
 */
const answer = (item: string, input: object) =>
  query("SELECT id FROM WorkOrderInstanceProperty WHERE itemTemplateId = ?", idOf(item)).then(([row]) =>
    run(
      "updateWorkOrderInstanceProperty",
      `workOrderInstanceProperty { id completionTimestamp person { firstName } propertyDouble propertyText
        propertyPerson { id } propertyItemOption { id } propertyItemOptions { id } propertyCompanyFiles { id }
        propertyAssets { id name } }`,
      { id: toGlobalId("WorkOrderInstanceProperty", String(row?.id)), ...input },
    ),
  );

beforeEach(async () => {
  await openLocation();
  await insert("Device", [{ id: idOf("dev"), companyId: idOf("co") }]);
  await addTemplate(
    "repair",
    [
      { name: "heading", type: ItemType.Subtitle },
      { name: "machine", type: ItemType.Assets },
      { name: "priority", type: ItemType.MultipleChoice },
      { name: "seenBy", type: ItemType.Employee, isMultiResult: 1 },
      { name: "what", type: ItemType.FreeResponse },
      { name: "photo", type: ItemType.Photo },
      { name: "cost", type: ItemType.Number },
      { name: "note", type: ItemType.Text },
    ],
    { listType: "WORK_ORDER", referenceName: "REP", hideComplete: 1 },
  );
  // Both attributes point at the same item, though a new order gets a row for PRIORITY only.
  await insert(
    "ListTemplateHasItemAttribute",
    ["PRIORITY", "STATUS"].map((type) => ({
      listTemplateId: idOf("repair"),
      itemTemplateParentId: idOf("priority"),
      type,
    })),
  );
  await insert("AssetInstance", [{ id: idOf("fryer"), instanceTitle: "Left fryer" }]);
  await forgetMarks();
  ({ id } = (await create()).workOrderInstance as { id: string });
});
afterEach(async () => {
  await leaveLocation();
});

test("a new work order has a property for each item of its template", async () => {
  // Six of the eight items count as incomplete: heading and note are left out of the count.
  expect(await query("SELECT * FROM WorkOrderInstance")).toMatchObject([
    {
      instanceTitle: "Fryer",
      incompleteCount: 6,
      hideComplete: 1,
      createPersonId: PERSON,
      assignedId: null,
      displayTime: 360_000,
      companyId: idOf("co"),
      locationId: idOf("loc"),
    },
  ]);
  const properties = await query("SELECT sortOrder, swept FROM WorkOrderInstanceProperty ORDER BY sortOrder");
  expect(properties).toEqual([0, 1, 2, 3, 4, 5, 6, 7].map((sortOrder) => ({ sortOrder, swept: 0 })));
  expect(await query("SELECT type FROM WorkOrderInstanceHasPropertyAttribute")).toEqual([
    { type: "PRIORITY" },
  ]);
  expect(await marks()).toEqual([
    "WorkOrderInstance",
    "WorkOrderInstanceHasPropertyAttribute",
    "WorkOrderInstanceProperty",
  ]);
});

test("names the person that a new work order is assigned to", async () => {
  const assigned = await create({ assignedPersonId: toGlobalId("Person", PERSON) });
  expect(assigned).toMatchObject({
    workOrderInstance: { referenceId: null, assignedPerson: { firstName: "Ana" } },
  });
});

test("a template whose items have not come writes nothing", async () => {
  await query("UPDATE AdHocItemTemplate SET active = 0");
  await expect(create()).rejects.toThrow("MISSING_ITEM_TEMPLATES");
  // The one order left is that of `beforeEach`, so the failed creation has not stored a half-made
  // one.
  expect(await query("SELECT count(*) AS count FROM WorkOrderInstance")).toEqual([{ count: 1 }]);
});

const person = toGlobalId("Person", PERSON);
const option = toGlobalId("ItemOption", idOf("high"));
const fryer = toGlobalId("AssetInstance", idOf("fryer"));

// Each row is an item, a value and the part of the payload where it comes back. seenBy stands here
// twice: a list comes back under propertyItemOptions, with the person's id wrapped as that of an
// ItemOption, and a single id under propertyPerson.
test.each([
  ["cost", 85.5, { propertyDouble: 85.5 }],
  ["what", "Heats slowly", { propertyText: "Heats slowly" }],
  ["priority", option, { propertyItemOption: { id: option } }],
  ["seenBy", [person], { propertyItemOptions: [{ id: toGlobalId("ItemOption", PERSON) }] }],
  ["seenBy", person, { propertyPerson: { id: person } }],
  ["machine", [fryer], { propertyAssets: [{ id: fryer, name: "Left fryer" }] }],
])("%s takes %o, and nothing again", async (item, property, expected) => {
  expect(await answer(item, { property })).toMatchObject({
    workOrderInstanceProperty: {
      ...expected,
      completionTimestamp: 360_000,
      person: { firstName: "Ana" },
      propertyCompanyFiles: [],
    },
  });
  // Null clears each of these answers; a list is also cleared by an empty one, and a single value
  // by an undefined property.
  for (const nothing of [null, Array.isArray(property) ? [] : undefined])
    expect(await answer(item, { property: nothing })).toMatchObject({
      workOrderInstanceProperty: { completionTimestamp: null, propertyDouble: null, propertyText: null },
    });
});

test("keeps a photo, and shows it with the property from then on", async () => {
  await files.write("captured/fryer.jpg", "photo");
  await files.write("captured/fryer-small.jpg", "small");
  const property = [{ photoPath: "captured/fryer.jpg", thumbnailPath: "captured/fryer-small.jpg" }];
  const { workOrderInstanceProperty } = await answer("photo", { property });
  const { id: propertyId, propertyCompanyFiles } = workOrderInstanceProperty as {
    id: string;
    propertyCompanyFiles: unknown;
  };
  expect(propertyCompanyFiles).toHaveLength(1);
  // Reads the property again with a query of its own and without a person, so the file must have
  // been stored with it and not just echoed by the mutation.
  const text = `{ node(id: "${propertyId}") { ... on WorkOrderInstanceProperty { propertyCompanyFiles { id } } } }`;
  const { data } = await executeLocal({ text, context: { personId: null } });
  expect(data?.node).toEqual({ propertyCompanyFiles });
});

// Text for a number, a number for text, an asset for an option, one asset where a list is due, and
// a list with an id that is not global.
test.each([
  ["cost", "much"],
  ["what", 5],
  ["priority", fryer],
  ["machine", fryer],
  ["machine", ["fryer"]],
])("%s refuses %o and keeps what it had", async (item, property) => {
  // The whole table is compared, so a refused value must not touch another column or property
  // either.
  const before = await query("SELECT * FROM WorkOrderInstanceProperty");
  await expect(answer(item, { property })).rejects.toThrow("no such value");
  expect(await query("SELECT * FROM WorkOrderInstanceProperty")).toEqual(before);
});

test("closing waits for an answer on its way and marks what is still open as not applicable", async () => {
  await forgetMarks();
  // Both are started before either has finished. The answer must survive: cost ends with
  // isMarkedNA 0, while the five other open items get 1.
  const [, closed] = await Promise.all([
    answer("cost", { property: 85 }),
    run("submitWorkOrderInstance", "workOrderInstance { id completionTimestamp }", { id }),
  ]);
  expect(closed).toEqual({ workOrderInstance: { id, completionTimestamp: 360_000 } });
  const properties = await query(
    `SELECT text, isMarkedNA, property.completionTime, saverId FROM WorkOrderInstanceProperty property
     JOIN ItemTemplate item ON item.id = itemTemplateId ORDER BY property.sortOrder`,
  );
  const open = { isMarkedNA: 1, completionTime: 360_000, saverId: PERSON };
  // For heading and note, which were not counted as incomplete: closing does not mark them and
  // gives them neither a time nor a saver.
  const untouched = { isMarkedNA: null, completionTime: null, saverId: null };
  expect(properties).toEqual([
    { text: "heading", ...untouched },
    ...["machine", "priority", "seenBy", "what", "photo"].map((text) => ({ text, ...open })),
    { text: "cost", ...open, isMarkedNA: 0 },
    { text: "note", ...untouched },
  ]);
  expect(await marks()).toEqual(["WorkOrderInstance", "WorkOrderInstanceProperty"]);

  // Closing a second time an hour later keeps the first time: 360_000 and not 363_600.
  await clock.advance(HOUR);
  expect(await run("submitWorkOrderInstance", "workOrderInstance { completionTimestamp }", { id })).toEqual({
    workOrderInstance: { completionTimestamp: 360_000 },
  });
});

test("changes what the input names, and deletes without taking the row away", async () => {
  const change = (input: object) =>
    run("updateWorkOrderInstance", "workOrderInstance { name deadlineTimestamp assignedPerson { id } }", {
      id,
      ...input,
    });
  await change({ deadlineTimestamp: 4e9, assignedPersonId: person });
  // The second change names no deadline, so 4e9 stays, while the assigned person, given as null,
  // is taken away.
  expect(await change({ name: "Left fryer", assignedPersonId: null })).toEqual({
    workOrderInstance: { name: "Left fryer", deadlineTimestamp: 4e9, assignedPerson: null },
  });

  // No row has this id, yet the reply lists it as inactive like the other, and the table still has
  // a single row afterwards.
  const gone = toGlobalId("WorkOrderInstance", idOf("gone"));
  expect(
    await run("deleteWorkOrderInstances", "workOrderInstances { id isActive }", {
      workOrderInstanceIds: [id, gone],
    }),
  ).toEqual({
    workOrderInstances: [id, gone].map((deleted) => ({ id: deleted, isActive: false })),
  });
  expect(await query("SELECT active FROM WorkOrderInstance")).toEqual([{ active: 0 }]);
});
