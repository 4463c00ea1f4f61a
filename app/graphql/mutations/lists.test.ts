/*
 * Tests lists from end to end: mutations and queries run as GraphQL text against a location
 * database that is opened anew for each test, and the outcome is read through further queries or
 * straight from the tables. The tests follow a list through its life: made from nothing, renamed,
 * given another deadline, submitted, deleted or started over. Others cover sections, assignments,
 * corrective actions, planned follow-ups and items out of order. Helpers from the testing folder
 * build templates and answer items by name, so an item name has to be unique within a test.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { fromGlobalId, toGlobalId } from "../../core/globalId";
import { connectStore } from "../../core/store/bridge";
import { dbManager, type SqlRow } from "../../database";
import { COMPLETE_PERMISSION, MANAGE_PERMISSION } from "../../database/entities/lists";
import { updateItemResults } from "../../listEngine/answers/updateItemResults";
import { getAnswerText } from "../../listEngine/itemTypeConfig";
import { driveClock } from "../../testing/clock";
import {
  addRule,
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  Measurement,
  SubList,
  YesNo,
} from "../../testing/lists.node";
import {
  context,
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

/**
 * In seconds, as the tables store it; the clock runs in milliseconds.
 */
const NOW = 1_900_000_000;
const COOK = idOf("cook");
const time = driveClock(NOW * 1000);

beforeEach(async () => {
  connectStore({ getState: () => ({}), dispatch: () => {}, onAction: () => () => {} });
  await openLocation();
  await insert("Device", [{ id: idOf("dev"), companyId: idOf("co") }]);
  await insert("Group", [{ id: COOK, name: "Cook" }]);
  await insert("Person", [{ id: idOf("ben"), firstName: "Ben" }]);
  await insert("PersonHasGroup", [{ id: idOf("link"), personId: idOf("ben"), groupId: COOK }]);
});
afterEach(async () => {
  await leaveLocation();
});

/**
 * Runs a query or mutation as the given person and returns data and errors together, so a test can
 * look at a refusal as well.
 */
const ask = (text: string, variables = {}, personId = PERSON) =>
  executeLocal({ text, variables, context: { personId, deviceId: context.deviceId } });

interface Payload {
  readonly listInstance: Readonly<Record<string, unknown>> & { readonly id: string };
}

/**
 * Runs a mutation in the mode of the whole location and returns its payload. The first error is
 * thrown, so that tests can expect a rejection by its message.
 */
async function change(name: string, input: object, selection = "listInstance { id }"): Promise<Payload> {
  const mode = { mode: "LOCATION", id: toGlobalId("Location", String(context.locationId)) };
  const { text } = writeMutation(`${name} { ${selection} }`);
  const { data, errors } = await ask(text, { input: { mode, ...input } });
  if (errors) throw new Error(errors[0]?.message);
  return data?.[name] as Payload;
}

/**
 * Names of the task lists that a person gets in the given mode. The tests use ALL for what
 * somebody sees, MINE for what is left for them to do and MANAGE for what they may change.
 */
const listsOfTheDay = async (personId = PERSON, mode = "ALL") => {
  const { data } = await ask(
    `{ listInstances(filter: { mode: ${mode}, listType: TASK }) { name } }`,
    {},
    personId,
  );
  return (data as { listInstances: { name: string }[] }).listInstances.map(({ name }) => name);
};

/**
 * Takes a row of ItemResult, because the mutation needs both the result and its template.
 */
const assignToBen = ({ id, itemTemplateId }: SqlRow) =>
  change(
    "assignListItem",
    {
      resultId: toGlobalId("ItemResult", String(id)),
      itemTemplateId: toGlobalId("ItemTemplate", String(itemTemplateId)),
      selectedPersonId: toGlobalId("Person", idOf("ben")),
      assignmentConfig: { assignmentAction: "TEMPORARY" },
    },
    "itemResult { id }",
  );

const ownList = {
  listTitle: "Deep clean",
  deadlineTimestamp: NOW + 3600,
  items: [
    { type: "CHECKMARK", promptText: "Oven" },
    { type: "YES_NO", promptText: "Floor dry?" },
  ],
};

// The two flags say whether the maker and Ben see the list among those of the day. Ben has the
// role Cook, so a list for that role reaches him. A list for Ben or his role does not show up for
// its maker, who still finds it under MANAGE.
test.each([
  ["everybody", { anybody: true, onlyMe: false }, true, true],
  ["nobody else", { anybody: false, onlyMe: true }, true, false],
  ["one person", { specificPerson: [toGlobalId("Person", idOf("ben"))] }, false, true],
  ["a role", { specificRoles: [toGlobalId("Role", COOK)] }, false, true],
])("a list made from nothing for %s", async (_, listRecipientData, forAna, forBen) => {
  const { listInstance } = await change(
    "createNewListFromScratch",
    {
      listBuilder: {
        ...ownList,
        listRecipientData,
        notifications: [
          { type: "LIST_OVERDUE", roleIds: [toGlobalId("Role", COOK)], methods: ["PUSH", "SMS"] },
        ],
      },
    },
    `listInstance { id name incompleteCount displayTimestamp deadlineTimestamp isTopLevel createPerson { id } }`,
  );
  expect(listInstance).toMatchObject({
    name: "Deep clean",
    incompleteCount: 2,
    displayTimestamp: NOW,
    deadlineTimestamp: NOW + 3600,
    isTopLevel: true,
    createPerson: { id: toGlobalId("Person", PERSON) },
  });
  expect((await listsOfTheDay()).includes("Deep clean")).toBe(forAna);
  expect((await listsOfTheDay(idOf("ben"))).includes("Deep clean")).toBe(forBen);
  // Whoever made it can change it or take it away again, and nobody else.
  const managed = (personId: string) =>
    ask(
      "query ($id: ID!) { listInstance(id: $id) { id } listTemplates(filter: { isManageable: true }) { title } }",
      { id: listInstance.id },
      personId,
    );
  expect(await listsOfTheDay(PERSON, "MANAGE")).toEqual(["Deep clean"]);
  expect((await managed(PERSON)).data).toEqual({
    listInstance: { id: listInstance.id },
    listTemplates: [{ title: "Deep clean" }],
  });
  expect(await listsOfTheDay(idOf("ben"), "MANAGE")).toEqual([]);
  expect((await managed(idOf("ben"))).data?.listTemplates).toEqual([]);
  // One notification with two methods gives two rows here, both with the same type.
  expect(
    await query(
      "SELECT typeId, methodId FROM NotificationHasType JOIN NotificationHasMethod USING (notificationId) ORDER BY methodId",
    ),
  ).toEqual([
    { typeId: "1", methodId: "1" },
    { typeId: "1", methodId: "4" },
  ]);
  expect(await marks()).toEqual(
    expect.arrayContaining(["ItemResult", "ItemTemplate", "ListInstance", "ListTemplate"]),
  );
});

test("a list that nobody named is called after what it begins with, until somebody names it", async () => {
  // The subtitle has nothing but a space as its text, so the name must come from the next item,
  // Oven.
  const items = [{ type: "SUBTITLE", promptText: " " }, ...ownList.items];
  const listBuilder = { ...ownList, listTitle: null, items };
  const { listInstance } = await change(
    "createNewListFromScratch",
    { listBuilder },
    "listInstance { id name }",
  );
  expect(listInstance.name).toBe("Oven");

  // Naming the list also renames its template, as the query below shows.
  await change("updateListInstance", { id: listInstance.id, instanceTitle: "Christmas buffet" });
  const { data } = await ask(
    "query($id: ID) { listInstance(id: $id) { instanceTitle listTemplate { title } } }",
    { id: listInstance.id },
  );
  // Screens show the title of a template only where it says something else.
  expect(data).toEqual({
    listInstance: { instanceTitle: "Christmas buffet", listTemplate: { title: "Christmas buffet" } },
  });
});

// The last entry is a part of the expected message. The first two cases are well-formed GraphQL
// input that the mutation itself turns down; the unknown item type is no value of its enum.
test.each([
  ["no items", { ...ownList, items: [] }, "at least one item"],
  [
    "an id of another type",
    { ...ownList, listRecipientData: { specificRoles: [toGlobalId("Person", PERSON)] } },
    "no id of a Role",
  ],
  ["a type of item that there is not", { ...ownList, items: [{ type: "RIDDLE" }] }, "ItemTypeEnum"],
])("a list with %s is refused and changes nothing", async (_, listBuilder, message) => {
  // The number of templates is compared because a list made from nothing brings a template of its
  // own, which would be left behind if the refusal came too late.
  const before = await query("SELECT count(*) AS count FROM ListTemplate");
  await expect(change("createNewListFromScratch", { listBuilder })).rejects.toThrow(message);
  expect(await query("SELECT count(*) AS count FROM ListTemplate")).toEqual(before);
});

test("with another deadline other answers were late, those in its sections too", async () => {
  await addTemplate("fridge", [{ name: "cold", type: YesNo }]);
  const opening = await addTemplate("opening", [
    { name: "gas", type: Checkmark },
    { name: "fridges", type: SubList, subListTemplateId: idOf("fridge") },
  ]);
  // The deadline passed a second ago, so both answers are late at first. Moving it to NOW puts
  // them in time again, since an answer given at the very second of the deadline is not late.
  const id = await createList(opening, { deadlineTimestamp: NOW - 1, expireTimestamp: NOW + 1 });
  await answer("gas", { resultDouble: 1 });
  await answer("cold", { resultDouble: 1 });
  const later = { deadlineTimestamp: NOW, expireTimestamp: NOW + 3600 };
  const selection = "listInstance { id lateCount onTimeCount }";
  // Gas and cold make two answers in time. The item that holds the section is not counted as a
  // third.
  expect(
    await change("updateListInstance", { id: toGlobalId("ListInstance", id), ...later }, selection),
  ).toMatchObject({ listInstance: { lateCount: 0, onTimeCount: 2 } });
  // The row of the section, which must have taken over the new times from the list above it.
  expect(await query("SELECT deadline, expireTime, lateCount FROM ListInstance WHERE id <> ?", id)).toEqual([
    { deadline: NOW, expireTime: NOW + 3600, lateCount: 0 },
  ]);
});

test("a submitted list is neither changed nor deleted nor submitted anew, whatever was open on a screen then", async () => {
  await addTemplate("fridge", [{ name: "cold", type: YesNo }]);
  const walk = [{ name: "fridges", type: SubList, subListTemplateId: idOf("fridge") }];
  const id = await createList(await addTemplate("walk", walk), { deadlineTimestamp: NOW - 1 });
  const [section] = await query("SELECT id FROM ListInstance WHERE id <> ?", id);
  await answer("cold", { resultDouble: 1 });
  const submit = async (listId: unknown) => {
    const listInstanceId = toGlobalId("ListInstance", String(listId));
    const selection = "listInstance { id completionTimestamp }";
    // Returns the completion time, so that a second submission can be compared with the first.
    return (await change("submitListItems", { listInstanceId }, selection)).listInstance.completionTimestamp;
  };
  // The comparison is 0 for the section and 1 for the list itself, so the section comes first.
  const stored = () =>
    query("SELECT active, completionTime, deadline, lateCount FROM ListInstance ORDER BY id = ?", id);
  const list = { id: toGlobalId("ListInstance", id) };
  const later = { ...list, deadlineTimestamp: NOW + 3600 };

  // The section is submitted alone. The new deadline then reaches the list, which is still open,
  // and leaves the section with its old deadline and its late answer.
  await submit(section?.id);
  await change("updateListInstance", later);
  const submitted = { active: 1, completionTime: NOW, deadline: NOW - 1, lateCount: 1 };
  expect(await stored()).toMatchObject([submitted, { completionTime: null, deadline: NOW + 3600 }]);

  await submit(id);
  const before = await stored();
  // Five seconds pass, so a time written anew would differ from NOW.
  await time.advance(5000);
  await expect(change("updateListInstance", later)).rejects.toThrow("LIST_SUBMITTED");
  await expect(change("deleteListInstance", list)).rejects.toThrow("LIST_SUBMITTED");
  // Submitting again is no error: it answers with the time of the first submission and changes
  // nothing.
  expect(await submit(id)).toBe(NOW);
  expect(await stored()).toEqual(before);
});

test("whoever gets an item in a section has the list, and may open all of it", async () => {
  await addTemplate("shelf", [{ name: "dated", type: Checkmark }], { shareAll: 1 });
  await addTemplate("fridge", [
    { name: "shelves", type: SubList, subListTemplateId: idOf("shelf") },
    { name: "clean", type: Checkmark },
  ]);
  const walk = await addTemplate("walk", [
    { name: "open", type: YesNo },
    {
      name: "fridges",
      type: SubList,
      subListTemplateId: idOf("fridge"),
      shownWhen: [{ item: "open", value: "1" }],
    },
  ]);
  const id = await createList(walk, { instanceTitle: "For managers" });
  // Finds three lists, the walk itself and the two nested in it, because a top list names itself
  // as its root.
  const lists = await query("SELECT id FROM ListInstance WHERE rootListInstanceId = ?", id);
  const seenByBen = async () => ({
    mine: await listsOfTheDay(idOf("ben"), "MINE"),
    opens: await Promise.all(
      lists.map(async (list) => {
        const text = "query($id: ID) { listInstance(id: $id) { id } }";
        const { errors } = await ask(text, { id: toGlobalId("ListInstance", String(list.id)) }, idOf("ben"));
        return !errors;
      }),
    ),
  });
  // Sharing the shelf template with all does not open the shelf to Ben as long as he has no part
  // in the list around it.
  const closed = { mine: [], opens: [false, false, false] };
  const open = { mine: ["For managers"], opens: [true, true, true] };
  // The section fridges is shown while this answer is 1, so the dated item counts from here on.
  await answer("open", { resultDouble: 1 });
  expect(await seenByBen()).toEqual(closed);

  // The assigned item lies two levels down, yet all three lists open and the top one appears among
  // Ben's.
  await assignToBen(await itemNamed("dated"));
  expect(await seenByBen()).toEqual(open);
  // Nobody has to do what is hidden.
  await answer("open", { resultDouble: 0 });
  // Hiding the section takes the list from what Ben has to do, but he may still open it.
  expect(await seenByBen()).toEqual({ ...open, mine: [] });
  await answer("open", { resultDouble: 1 });
  // Once his item is answered, nothing is left for Ben, and his access stays.
  await answer("dated", { resultDouble: 1 });
  expect(await seenByBen()).toEqual({ ...open, mine: [] });
});

test("a list that somebody has deleted takes no changes, assignments or notes", async () => {
  const id = toGlobalId(
    "ListInstance",
    await createList(await addTemplate("opening", [{ name: "gas", type: Checkmark }])),
  );
  const resultId = toGlobalId("ItemResult", String((await itemNamed("gas")).id));
  await change("deleteListInstance", { id });
  // The deletion left marks of its own; without them, any mark at the end would come from a change
  // that should have been refused.
  await forgetMarks();
  const gone = async (name: string, input: object, selection?: string) =>
    expect(change(name, input, selection)).rejects.toThrow("LIST_GONE");
  await gone("updateListInstance", { id, instanceTitle: "Late" });
  // A note can hang on the list or on one of its items, and neither may get one.
  for (const linkId of [id, resultId]) await gone("createNote", { body: "Late", linkId }, "note { id }");
  await expect(assignToBen(await itemNamed("gas"))).rejects.toThrow("LIST_GONE");
  expect(await marks()).toEqual([]);
});

test("starting a list over gives an empty one in its place; the earlier attempt can be looked at", async () => {
  const template = await addTemplate("opening", [{ name: "gas", type: Checkmark }], { shareAll: 1 });
  const first = await createList(template, { instanceTitle: "Opening", assignedId: idOf("ben") });
  await answer("gas", { resultDouble: 1 });
  const ids = [toGlobalId("ListInstance", first)];
  // Each round starts the newest attempt over, so the third list comes from the second and not
  // from the first.
  for (const _ of ["second", "third"]) {
    await time.advance(5000);
    const selection = "listInstance { id name incompleteCount assignedPerson { id } }";
    const { listInstance } = await change("retryListInstance", { listInstanceId: ids.at(-1) }, selection);
    expect(listInstance).toMatchObject({
      name: "Opening",
      incompleteCount: 1,
      assignedPerson: { id: toGlobalId("Person", idOf("ben")) },
    });
    ids.push(listInstance.id);
  }
  // Three lists exist by now, but one is shown.
  expect(await listsOfTheDay()).toEqual(["Opening"]);
  // Whichever attempt is opened, it names all three, the oldest first.
  for (const id of ids) {
    const { data } = await ask("query($id: ID) { listInstance(id: $id) { versions { id } } }", { id });
    expect(data).toEqual({ listInstance: { versions: ids.map((version) => ({ id: version })) } });
  }
  // The answer of the first attempt is still in the table, although the later ones began empty.
  expect(await query("SELECT resultDouble FROM ItemResult WHERE listInstanceId = ?", first)).toEqual([
    { resultDouble: 1 },
  ]);
});

test("starting a sub-list over opens the item above it again", async () => {
  await addTemplate("fridge", [{ name: "cold", type: YesNo }]);
  const walk = await addTemplate(
    "walk",
    [{ name: "fridges", type: SubList, subListTemplateId: idOf("fridge") }],
    { shareAll: 1 },
  );
  const parent = await createList(walk);
  await answer("cold", { resultDouble: 1 });
  // The one answer completes the sub-list, and with it the item that holds the sub-list.
  expect((await itemNamed("fridges")).completionTime).toBe(NOW);
  await time.advance(5000);

  // The sub-list shares the root of its parent and is told from it by isTopLevel.
  const [below] = await query(
    "SELECT id FROM ListInstance WHERE rootListInstanceId = ? AND isTopLevel = 0",
    parent,
  );
  const { listInstance } = await change("retryListInstance", {
    listInstanceId: toGlobalId("ListInstance", String(below?.id)),
  });
  // The new sub-list has no answers, so the item above must give up its completion and its result.
  expect(await itemNamed("fridges")).toMatchObject({ completionTime: null, resultId: null });
  const { data } = await ask(
    "query($id: ID) { listInstance(id: $id) { itemResults { subList { id versions { id } } } } }",
    {
      id: toGlobalId("ListInstance", parent),
    },
  );
  const versions = [{ id: toGlobalId("ListInstance", String(below?.id)) }, { id: listInstance.id }];
  // The item now leads to the new sub-list, from which the earlier one can still be reached.
  expect(data).toEqual({ listInstance: { itemResults: [{ subList: { id: listInstance.id, versions } }] } });
});

test("a corrective action that is deleted no longer holds up the lists above it", async () => {
  await addTemplate("fridge", [{ name: "cold", type: YesNo }]);
  await createList(
    await addTemplate("walk", [{ name: "fridges", type: SubList, subListTemplateId: idOf("fridge") }]),
  );
  // A list with one open item, to act as the corrective action of the item cold.
  const repair = await createList(await addTemplate("repair", [{ name: "fix", type: Checkmark }]));
  await addRule("rule", ["cold"], { listTemplateId: toGlobalId("ListTemplate", idOf("repair")) }, 1);
  const itemResultId = String((await itemNamed("cold")).id);
  // Ties the repair list to the answer by hand, under the id of the rule that asks for it.
  await insert("ItemResultSubListInstance", [
    { id: idOf("raised"), itemResultId, listInstanceId: repair, ruleActionId: idOf("rule") },
  ]);
  // The answer is given, but the section stays open because its corrective action is not done.
  await answer("cold", { resultDouble: 0 });
  expect(await itemNamed("fridges")).toMatchObject({ completionTime: null });

  // Deleting the repair must work its way up: the item in the section is free, so the item above
  // is complete at once.
  await change("deleteListInstance", { id: toGlobalId("ListInstance", repair) });
  expect(await itemNamed("fridges")).toMatchObject({ completionTime: NOW });
});

test("a list whose items did not come cannot be started over", async () => {
  const template = await addTemplate("empty", []);
  // The list is inserted directly on a template without items, so there is nothing from which a
  // new attempt could be made.
  await insert("ListInstance", [{ id: idOf("old"), listId: template }]);
  const listInstanceId = toGlobalId("ListInstance", idOf("old"));
  await expect(change("retryListInstance", { listInstanceId })).rejects.toThrow("MISSING_ITEM_TEMPLATES");
});

test("a planned follow-up appears among the lists and frees the item that asked for it", async () => {
  const template = await addTemplate("closing", [{ name: "locked", type: YesNo }], { shareAll: 1 });
  const parent = await createList(template);
  await addRule("rule", ["locked"], { isFollowUp: true }, 1);
  // The answer triggers the rule and returns the corrective action with its id, before anybody has
  // planned it.
  const { itemResults } = await answer("locked", { resultDouble: 0 });
  const { id: itemResultId } = await itemNamed("locked");
  const blocked = async () => {
    const { data } = await ask(
      "query($id: ID) { listInstance(id: $id) { listInstanceItemCounts { blockedCount } } }",
      {
        id: toGlobalId("ListInstance", parent),
      },
    );
    return (data as { listInstance: { listInstanceItemCounts: { blockedCount: number } } }).listInstance
      .listInstanceItemCounts.blockedCount;
  };
  // The item is blocked as long as the follow-up is asked for and not planned.
  expect(await blocked()).toBe(1);

  const input = { itemResultId: toGlobalId("ItemResult", String(itemResultId)), listData: ownList };
  const { listInstance } = await change(
    "configureFollowUpCorrectiveAction",
    input,
    "listInstance { id incompleteCount }",
  );
  // The planned list takes the id that the answer already gave to its corrective action, so the
  // link between them holds.
  expect(fromGlobalId(listInstance.id).id).toBe(itemResults[0]?.correctiveActions[0]?.id);
  // The two items of ownList.
  expect(listInstance.incompleteCount).toBe(2);
  expect(await blocked()).toBe(0);
  expect(await listsOfTheDay()).toContain("Deep clean");
  // It is a list by itself: whoever has a part in it has none in the one that asked for it.
  const [oven = {}] = await query(
    "SELECT * FROM ItemResult WHERE listInstanceId = ? ORDER BY sortOrder",
    fromGlobalId(listInstance.id).id,
  );
  // The assignment shows Ben the follow-up alone, whereas an item in a section would have brought
  // him the list around it.
  await assignToBen(oven);
  expect(await listsOfTheDay(idOf("ben"), "MINE")).toEqual(["Deep clean"]);
  // The same item cannot be given a second follow-up.
  await expect(change("configureFollowUpCorrectiveAction", input)).rejects.toThrow("FOLLOW_UP_PLANNED");
});

/** A list with a section where the coffee machine is broken, so that somebody plans to have it looked at. */
async function planRepair(listRecipientData = {}, sharing = {}) {
  await addTemplate("coffee", [{ name: "coffee machine works", type: YesNo }]);
  // The value of naType lets the section be marked out of order, not merely as not applicable.
  const station = { name: "station", type: SubList, subListTemplateId: idOf("coffee"), naType: 1 };
  const opening = await addTemplate("opening", [station], sharing);
  const first = await createList(opening);
  await addRule("rule", ["coffee machine works"], { isFollowUp: true });
  await answer("coffee machine works", { resultDouble: 0 });
  const { id: itemResultId } = await itemNamed("coffee machine works");
  const { listInstance } = await change("configureFollowUpCorrectiveAction", {
    itemResultId: toGlobalId("ItemResult", String(itemResultId)),
    listData: { ...ownList, listRecipientData },
  });
  // The first list is returned as a global id for mutations, the repair as the plain id for SQL.
  return { opening, first: toGlobalId("ListInstance", first), repair: fromGlobalId(listInstance.id).id };
}

// Each case does something to the list or the answer that asked for the follow-up. The number is
// the expected active flag: the follow-up outlives a section out of order, an expiry, a new start
// and a deletion, and it goes when the answer is corrected, because then nothing asks for it any
// more.
test.each<readonly [string, 0 | 1, (id: string) => Promise<unknown>]>([
  ["its section is out of order", 1, () => answer("station", { isMarkedNA: true })],
  ["its list expires", 1, (id) => change("updateListInstance", { id, expireTimestamp: NOW + 60 })],
  ["its list is started over", 1, (listInstanceId) => change("retryListInstance", { listInstanceId })],
  ["its list is deleted", 1, (id) => change("deleteListInstance", { id })],
  ["its answer is corrected", 0, () => answer("coffee machine works", { resultDouble: 1 })],
])("when %s, a planned follow-up is there: %i", async (_, active, act) => {
  const { first, repair } = await planRepair();
  await act(first);
  // The follow-up must not take over the expiry of the other list, and its two items stay open.
  expect(
    await query("SELECT active, expireTime, incompleteCount FROM ListInstance WHERE id = ?", repair),
  ).toEqual([{ active, expireTime: null, incompleteCount: 2 }]);
});

const forBen = { specificPerson: [toGlobalId("Person", idOf("ben"))] };

// The second entry says whether the first list is shared with all or just with those who have a
// permission on it. A follow-up for one person is also seen by whoever could see the first list:
// Eva and Max in one case, everybody in the other. A follow-up for a role goes to that role alone,
// here to Ben.
test.each([
  ["the one who plans it", "some", { onlyMe: true }, ["ana", "eva", "max"]],
  ["one person", "some", forBen, ["ben", "eva", "max"]],
  ["one person", "all", forBen, ["ana", "ben", "eva", "max"]],
  ["a role", "all", { specificRoles: [toGlobalId("Role", COOK)] }, ["ben"]],
])("who sees a follow-up for %s that a list for %s has asked for", async (_, users, recipients, seenBy) => {
  const permissions = { eva: COMPLETE_PERMISSION, max: MANAGE_PERMISSION };
  for (const [name, permissionType] of Object.entries(permissions)) {
    // One id per name serves as the role and as the link to it.
    const groupId = idOf(`role of ${name}`);
    await insert("Group", [{ id: groupId }]);
    await insert("PersonHasGroup", [{ id: groupId, personId: idOf(name), groupId }]);
    // Permissions are set on the template's id before planRepair creates the template itself.
    await insert("ListPermission", [{ listId: idOf("opening"), groupId, permissionType }]);
  }
  const { repair } = await planRepair(recipients, { shareAll: users === "all" ? 1 : 0 });
  // Those who do not see the list give an empty array, which flat removes below.
  const seen = ["ana", "ben", "eva", "max"].map(async (name) =>
    (await listsOfTheDay(idOf(name))).includes("Deep clean") ? name : [],
  );
  expect((await Promise.all(seen)).flat()).toEqual(seenBy);
  // Roles would narrow to whom a list for all can be assigned.
  const narrowed = `SELECT permission.groupId FROM ListInstance list
    JOIN ListTemplate template ON template.id = list.listId AND template.shareAll = 1
    JOIN ListPermission permission ON permission.listId = template.id WHERE list.id = ?`;
  // Finds permissions on a follow-up that is shared with all; there must be none.
  expect(await query(narrowed, repair)).toEqual([]);
});

test.each([
  ["there", 1],
  ["gone", 0],
])("a follow-up leads back to the list that has asked for it, if that is %s: %i", async (_, isThere) => {
  const { first, repair } = await planRepair();
  if (!isThere) await change("deleteListInstance", { id: first });
  // The repair still has two open items, so it is submitted with forceComplete.
  const { listInstance } = await change(
    "submitListItems",
    { listInstanceId: toGlobalId("ListInstance", repair), forceComplete: true },
    "listInstance { id sourceItemResult { id } }",
  );
  // A deleted list is not offered as the source; the follow-up itself can still be submitted.
  expect(listInstance.sourceItemResult !== null).toBe(isThere === 1);
});

test("a section stays out of order while somebody works on its follow-up", async () => {
  await insert("FeatureToggle", [{ uniqueId: "OUT_OF_ORDER", activated: 1 }]);
  const { opening, repair } = await planRepair();
  await answer("station", { isMarkedNA: true });
  const [item] = await query("SELECT id FROM ItemResult WHERE listInstanceId = ?", repair);
  const itemResultId = toGlobalId("ItemResult", String(item?.id));
  // Answers one of the two items through the list engine directly, so the follow-up is begun but
  // not finished.
  await updateItemResults(
    { itemResults: [{ itemResultId, resultDouble: 1 }] },
    context,
    dbManager.connections.write,
  );
  // In a new list from the same template the section must already be complete, without anybody
  // having answered it there.
  await createList(opening);
  expect(await itemNamed("station")).toMatchObject({ completionTime: NOW });
});

test("an item is out of order when somebody has said so of it or its section, not when nobody touched it", async () => {
  // Items that need no answer, so the list can be submitted with some untouched.
  const mayBreak = { type: Checkmark, naType: 1, required: 0 };
  await addTemplate("coolers", [{ name: "walk-in", ...mayBreak }], { shareAll: 1 });
  await addTemplate("fryers", [{ name: "left fryer", ...mayBreak }], { shareAll: 1 });
  const template = await addTemplate(
    "machines",
    [
      { name: "oven", ...mayBreak },
      { name: "mixer", ...mayBreak },
      { name: "broken section", type: SubList, subListTemplateId: idOf("coolers"), naType: 1 },
      { name: "unused section", type: SubList, subListTemplateId: idOf("fryers"), naType: 0 },
    ],
    { shareAll: 1 },
  );
  const id = await createList(template);
  // The mixer is left alone. Of the two sections, one has an naType of 1 and the other of 0.
  for (const name of ["oven", "broken section", "unused section"]) await answer(name, { isMarkedNA: true });
  // A minute passes before the list is submitted, so what the submission closes has another time
  // than what was marked by hand.
  time.set((NOW + 60) * 1000);
  await change("submitListItems", { listInstanceId: toGlobalId("ListInstance", id) });

  // Reads what a screen would ask for and turns it into the text of the answer, including the item
  // above the section, on which that text can depend.
  const textOf = async (name: string) => {
    const { data } = await ask(
      `query ($id: ID!) { itemResult(id: $id) { isMarkedNA completionTimestamp updateTimestamp itemTemplate { naType }
        listInstance { completionTimestamp sourceItemResult { itemTemplate { naType } } } } }`,
      { id: toGlobalId("ItemResult", String((await itemNamed(name)).id)) },
    );
    return getAnswerText("CHECKMARK", data?.itemResult as Parameters<typeof getAnswerText>[1]);
  };
  // The oven was marked itself, and the walk-in is in a section marked out of order. Nobody
  // touched the mixer. The left fryer could be out of order by its own naType, but its section was
  // marked as not applicable.
  expect(await Promise.all(["oven", "mixer", "walk-in", "left fryer"].map(textOf))).toEqual([
    "Out of order",
    "N/A",
    "Out of order",
    "N/A",
  ]);
});

test("an earlier value says what measured it, though the present one was typed", async () => {
  await createList(await addTemplate("line", [{ name: "soup", type: Measurement }], { shareAll: 1 }));
  // A value of 161 that came from a device.
  await answer("soup", { resultDouble: 161, peripheral: { type: 3 } });
  time.set((NOW + 60) * 1000);
  // Typed a minute later, so it carries no device.
  await answer("soup", { resultDouble: 162 });
  const { data } = await ask(
    "query ($id: ID!) { itemResult(id: $id) { peripheral { type } itemAudits { resultDouble peripheral { type } } } }",
    { id: toGlobalId("ItemResult", String((await itemNamed("soup")).id)) },
  );
  // The present value has no peripheral, while the audit of 161 keeps its own; the stored 3 is
  // read as the name of the enum.
  expect(data?.itemResult).toEqual({
    peripheral: null,
    itemAudits: [{ resultDouble: 161, peripheral: { type: "TEMPERATURE_PROBE" } }],
  });
});
