import { afterAll, afterEach, beforeAll, expect, test, vi } from "vitest";
import { executeLocal, type LocalResult } from ".";
import { fromGlobalId, toGlobalId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { dbManager, migrateUp, writeServerRows } from "../../database";
import { entities, type EntityName } from "../../database/entities";

/** Readable ids: each is a name written in hex digits. */
const id = (name: string) =>
  Array.from(name.padEnd(16, "_"), (letter) => letter.charCodeAt(0).toString(16)).join("");
const nameOf = (globalId: unknown) =>
  fromGlobalId(String(globalId))
    .id.replaceAll(/../g, (code) => String.fromCharCode(Number.parseInt(code, 16)))
    .replaceAll("_", "");

const now = nowInSeconds();
const list = (name: string, template: string, values: Record<string, string | number | null> = {}) => ({
  id: id(name),
  listId: id(template),
  isTopLevel: 1,
  displayTime: now - 60,
  ...values,
});

/** Ana is a cook, Ben manages the bar, Cem has lost the cook's role and helps out at the bar. Eve was a cook and has left. */
const kitchen: Readonly<Record<string, readonly Readonly<Record<string, string | number | null>>[]>> = {
  Person: ["ana", "ben", "cem", "eve"].map((name) => ({
    id: id(name),
    firstName: name,
    pin: "1234",
    active: name === "eve" ? 0 : 1,
  })),
  Group: [
    { id: id("cooks"), name: "Cooks" },
    { id: id("bar"), name: "Bar" },
  ],
  PersonHasGroup: [
    { personId: id("ana"), groupId: id("cooks") },
    { personId: id("ben"), groupId: id("bar") },
    { personId: id("eve"), groupId: id("cooks") },
    { personId: id("cem"), groupId: id("cooks"), active: 0 },
  ],
  ListFolder: [
    { id: id("all"), name: "All" },
    { id: id("kitchen"), name: "Kitchen", parentId: id("all") },
    { id: id("cold"), name: "Cold", parentId: id("all") },
    { id: id("bar"), name: "Bar" },
    { id: id("shelf"), name: "Shelf", parentId: id("bar") },
    { id: id("empty"), name: "Empty" },
  ],
  ListTemplate: [
    { id: id("opening"), title: "Opening", shareAll: 1, listFolderId: id("kitchen") },
    { id: id("fridges"), title: "Fridges", shareAll: 0, listType: "TASK", listFolderId: id("cold") },
    { id: id("tap"), title: "Tap", shareAll: 0, listType: "TASK", listFolderId: id("shelf") },
    { id: id("repairs"), title: "Repairs", shareAll: 1, listType: "WORK_ORDER" },
    { id: id("cooling"), title: "Cooling", shareAll: 1, listType: "LOG" },
    { id: id("party"), title: "Party", shareAll: 0, adHoc: 1 },
  ],
  ListPermission: [
    { listId: id("fridges"), groupId: id("cooks"), permissionType: 1 },
    { listId: id("tap"), groupId: id("bar"), permissionType: 2 },
    { listId: id("party"), groupId: id("bar"), permissionType: 1 },
  ],
  ListInstance: [
    list("open", "opening", { deadline: now + 10 }),
    list("fridge", "fridges", { deadline: now + 30 }),
    list("tap1", "tap", { deadline: now + 20 }),
    list("later", "opening", { displayTime: now + 3600 }),
    list("done", "opening", { completionTime: now - 5 }),
    list("drinks", "party", { completionTime: now - 5, createPersonId: id("ana") }),
    list("glasses", "party", { createPersonId: id("ana") }),
    list("gone", "opening", { expireTime: now - 5 }),
    list("deleted", "opening", { serverDeleted: 1 }),
    list("sub", "opening", { isTopLevel: 0, rootListInstanceId: id("fridge") }),
    list("raised", "opening", { isTopLevel: 0, rootListInstanceId: id("sub") }),
    list("cems", "fridges", { assignedId: id("cem") }),
    list("repair", "repairs"),
    list("soup", "cooling"),
    list("held soup", "cooling", { workflowInstanceId: id("holding"), displayTime: now + 3600 }),
  ],
  ItemTemplate: [
    { id: id("wash"), parentId: id("wash"), listId: id("opening"), type: 8, text: "Washed?", required: 1 },
  ],
  ItemResult: [
    { id: id("washed"), listInstanceId: id("open"), itemTemplateId: id("wash"), assignmentId: id("a1") },
    { id: id("poured"), listInstanceId: id("tap1"), itemTemplateId: id("wash"), assignmentId: id("a2") },
    { id: id("rinsed"), listInstanceId: id("tap1"), itemTemplateId: id("wash"), assignmentId: id("a3") },
  ],
  ItemAssignment: [
    { id: id("a1"), assignedId: id("ben") },
    { id: id("a2"), assignedId: id("cem") },
    { id: id("a3"), assignedId: id("eve") },
  ],
  Device: [
    { id: id("other"), name: "Bar tablet" },
    { id: id("this"), name: "Kitchen tablet" },
  ],
};

beforeAll(async () => {
  await dbManager.useDB(`${"c".repeat(32)}.db`);
  const connection = dbManager.connections.write;
  await migrateUp(connection);
  for (const [table, rows] of Object.entries(kitchen)) {
    const repository = connection.getRepository(table as EntityName);
    for (const row of rows) repository.create(row as never);
    await repository.save({ skipDirtyEvents: true });
  }
});
afterAll(() => dbManager.closeAllConnections());
afterEach(() => vi.restoreAllMocks());

const as = (person: string | null) => ({
  personId: person && toGlobalId("Person", id(person)),
  deviceId: id("this"),
});
const ask = (text: string, variables: Record<string, unknown> = {}, person: string | null = null) =>
  executeLocal({ text, variables, context: as(person) });

const LISTS = `query Lists($filter: ListInstancesFilter, $sortOrder: OrderListInstancesInput) {
  listInstances(filter: $filter, sortOrder: $sortOrder) { id } }`;

const listNames = ({ data, errors }: LocalResult) => {
  expect(errors).toBeUndefined();
  return (data as { listInstances: { id: string }[] }).listInstances.map((found) => nameOf(found.id));
};

async function namesOfLists(filter: Record<string, unknown>, person: string | null) {
  return listNames(await ask(LISTS, { filter }, person)).toSorted((a, b) => a.localeCompare(b));
}

test.each<[string | null, Record<string, unknown>, string[]]>([
  [null, { mode: "ALL", listType: "TASK" }, ["open"]],
  [null, { mode: "MINE" }, []],
  ["ana", { mode: "ALL", listType: "TASK" }, ["cems", "fridge", "open"]],
  ["ana", { mode: "ALL", isShareAll: true, listType: "TASK" }, ["open"]],
  [null, { mode: "ALL", isShareAll: false, listType: "TASK" }, ["cems", "fridge", "glasses", "tap1"]],
  ["ana", { mode: "ALL", listType: "ALL" }, ["cems", "fridge", "open", "soup"]],
  ["ana", { mode: "ALL", listType: "LOG" }, ["soup"]],
  ["cem", { mode: "ALL", listType: "TASK" }, ["cems", "open", "tap1"]],
  ["cem", { mode: "MINE" }, ["cems", "tap1"]],
  ["ben", { mode: "MINE" }, ["open"]],
  ["ben", { mode: "MANAGE" }, ["tap1"]],
  ["ana", { mode: "MANAGE" }, ["glasses"]],
  [null, { displayBeforeTimestamp: now + 7200, listType: "TASK" }, ["later", "open"]],
  ["ana", { displayBeforeTimestamp: now + 7200, listType: "LOG" }, ["soup"]],
  [null, { completionStatus: "COMPLETE" }, ["done"]],
  ["ana", { completionStatus: "COMPLETE" }, ["done", "drinks"]],
  ["cem", { completionStatus: "COMPLETE" }, ["done"]],
  [null, { completionStatus: "BOTH", displayAfterTimestamp: now - 30 }, ["done"]],
  [null, { completionStatus: "BOTH", displayBeforeTimestamp: now - 30 }, ["gone", "open", "soup"]],
  ["ana", { rootListFolders: [toGlobalId("ListFolder", id("all"))] }, ["cems", "fridge", "open"]],
  ["ana", { rootListFolders: [toGlobalId("ListFolder", id("kitchen"))] }, ["open"]],
  ["ana", { listInstances: [toGlobalId("ListInstance", id("open")), "no id"] }, ["open"]],
  ["ana", { listInstances: [] }, []],
  ["ana", { isSublist: true }, ["raised", "sub"]],
  ["ben", { isSublist: true }, []],
])("%s sees with %o the lists %o", async (person, filter, expected) => {
  expect(await namesOfLists(filter, person)).toEqual(expected);
});

test.each([
  [null, ["All", "Empty", "Kitchen"]],
  ["ana", ["All", "Cold", "Empty", "Kitchen"]],
  ["ben", ["All", "Bar", "Empty", "Kitchen", "Shelf"]],
  ["eve", ["All", "Empty", "Kitchen"]],
])("%s is offered the folders %o", async (person, expected) => {
  const sortOrder = '{ orderBy: "name", orderDirection: "ASC" }';
  const { data } = await ask(
    `{ all: listFolders(sortOrder: ${sortOrder}) { name }
    top: listFolders(filter: { parentListFolderId: null }, sortOrder: ${sortOrder}) { name } }`,
    {},
    person,
  );
  const names = (folders: unknown) => (folders as { name: string }[]).map(({ name }) => name);
  expect(names(data?.all)).toEqual(expected);
  expect(names(data?.top)).toEqual(expected.filter((name) => ["All", "Bar", "Empty"].includes(name)));
});

test("the person may come by either form of id", async () => {
  const [global, plain] = await Promise.all(
    [toGlobalId("Person", id("ana")), id("ana")].map((personId) =>
      executeLocal({ text: LISTS, context: { personId } }),
    ),
  );
  expect(global && listNames(global)).toHaveLength(4);
  expect(plain).toEqual(global);
});

test("sorts by fields and by columns, and refuses other names without running them", async () => {
  const sorted = async (orderBy: string, orderDirection?: string) =>
    ask(LISTS, { filter: { listType: "TASK", mode: "ALL" }, sortOrder: { orderBy, orderDirection } }, "ana");
  const names = async (...order: [string, string?]) => listNames(await sorted(...order));
  expect(await names("deadlineTimestamp", "asc")).toEqual(["cems", "open", "fridge"]);
  expect(await names("deadline")).toEqual(["fridge", "open", "cems"]);

  const query = vi.spyOn(dbManager, "runReadQuery");
  for (const [field, direction, message] of [
    ['deadline"; DROP TABLE Person; --', "ASC", "cannot be sorted by"],
    ["pin", "ASC", "cannot be sorted by"],
    ["deadline", "ASC, 1", "no direction"],
  ] as const)
    expect((await sorted(field, direction)).errors?.[0]?.message).toContain(message);
  expect(query).not.toHaveBeenCalled();
});

test("a restricted list stays closed to others, and so does what lies below it", async () => {
  const open = (name: string, person: string | null) =>
    ask(
      "query($id: ID) { listInstance(id: $id) { id } }",
      { id: toGlobalId("ListInstance", id(name)) },
      person,
    );
  for (const name of ["fridge", "sub", "raised"]) {
    expect((await open(name, null)).errors?.[0]?.message).toBe("UNAUTHORIZED");
    expect((await open(name, "ben")).errors?.[0]?.message).toBe("UNAUTHORIZED");
    expect((await open(name, "ana")).data?.listInstance).toEqual({
      id: toGlobalId("ListInstance", id(name)),
    });
  }
  const byNode = `{ node(id: "${toGlobalId("ListInstance", id("fridge"))}") { id } }`;
  expect((await ask(byNode, {}, "ben")).errors?.[0]?.message).toBe("UNAUTHORIZED");
  expect((await open("cems", "cem")).errors).toBeUndefined();
  // One item of this list is assigned to Cem.
  expect((await open("tap1", "cem")).errors).toBeUndefined();
  expect((await open("nowhere", null)).data).toEqual({ listInstance: null });
});

test("whoever was removed sees no more than a device with nobody signed in", async () => {
  expect(await ask(LISTS, {}, "eve")).toEqual(await ask(LISTS));
  for (const name of ["fridge", "tap1"]) {
    const { errors } = await ask(
      `{ listInstance(id: "${toGlobalId("ListInstance", id(name))}") { id } }`,
      {},
      "eve",
    );
    expect(errors?.[0]?.message).toBe("UNAUTHORIZED");
  }
});

test("a field that fails leaves the others their answers", async () => {
  const { data, errors } = await ask(
    `{ ben: person(id: "${toGlobalId("Person", id("ben"))}") { firstName }
       people(sortOrder: { orderBy: "nothing" }) { id }
       nobody: person(id: "ben") { id } }`,
  );
  expect(data).toEqual({ ben: { firstName: "ben" }, people: null, nobody: null });
  expect(errors).toMatchObject([{ path: ["people"] }]);
});

test.each([
  ["text where a number belongs", LISTS, { filter: { displayBeforeTimestamp: "soon" } }, "Float"],
  ["an unknown name of an enumeration", LISTS, { filter: { mode: "EVERYTHING" } }, "ListModeEnum"],
  ["a text of 1 MB", LISTS, { filter: { listInstances: ["9".repeat(1_000_000)] } }, "is longer than"],
  ["a field that there is not", "{ people { shoeSize } }", {}, 'Cannot query field "shoeSize"'],
  ["what is no operation", "{ people {", {}, "Syntax Error"],
])("%s gets a clear error", async (_, text, variables, message) => {
  const { errors } = await ask(text, variables);
  expect(errors?.[0]?.message).toContain(message);
});

test("finds any object by its global id, and includes fields as the variables say", async () => {
  const text = `query($id: ID!, $full: Boolean!) { node(id: $id) {
    __typename id ... on ItemTemplate { text @include(if: $full) type } ... on Role { name } } }`;
  const get = async (type: string, name: string, full: boolean) =>
    (await ask(text, { id: toGlobalId(type, id(name)), full })).data?.node;
  const wash = { __typename: "ItemTemplate", id: toGlobalId("ItemTemplate", id("wash")), type: "YES_NO" };
  const answers = await Promise.all([
    get("ItemTemplate", "wash", true),
    get("Role", "cooks", true),
    get("ItemTemplate", "wash", false),
    get("DirtyEvent", "wash", true),
  ]);
  const cooks = { __typename: "Role", id: toGlobalId("Role", id("cooks")), name: "Cooks" };
  expect(answers).toEqual([{ ...wash, text: "Washed?" }, cooks, wash, null]);
});

const UPDATE = `mutation($input: UpdatePersonInput!) { updatePerson(input: $input) {
  clientMutationId person { id lastLoginTimestamp language schedulingPush isActive } } }`;

test("a mutation writes the row with its mark and answers with what is stored", async () => {
  const input = {
    id: toGlobalId("Person", id("ana")),
    lastLoginTimestamp: 4e9,
    schedulingPush: true,
    clientMutationId: "m",
  };
  expect(await ask(UPDATE, { input })).toEqual({
    data: {
      updatePerson: {
        clientMutationId: "m",
        person: {
          id: input.id,
          lastLoginTimestamp: 4e9,
          language: null,
          schedulingPush: true,
          isActive: true,
        },
      },
    },
  });
  const marks = await dbManager.runReadQuery("SELECT tableName, itemId FROM DirtyEvent");
  expect(marks).toEqual([{ tableName: "Person", itemId: id("ana") }]);
});

test.each([
  ["an id of another type", { id: toGlobalId("Device", id("ben")), firstName: "x" }, "is no id of a Person"],
  ["an id that is none", { id: id("ben"), firstName: "x" }, "is no id of a Person"],
  [
    "text where a number belongs",
    { id: toGlobalId("Person", id("ben")), lastLoginTimestamp: "now" },
    "Float",
  ],
  ["a field missing", { firstName: "Ben" }, 'to include required field "id"'],
  [
    "a text of 1 MB",
    { id: toGlobalId("Person", id("ben")), firstName: "x".repeat(1_000_000) },
    '"input.firstName" is longer than',
  ],
])("a mutation with %s changes nothing", async (_, input, message) => {
  const before = await dbManager.runReadQuery("SELECT * FROM Person");
  const { errors } = await ask(UPDATE, { input: { ...input, pin: "4711" } });
  expect(errors?.[0]?.message).toContain(message);
  expect(errors?.[0]?.message).not.toContain("4711");
  expect(await dbManager.runReadQuery("SELECT * FROM Person")).toEqual(before);
});

test("fifty screens read while a download is written; none sees half of a batch", async () => {
  const connection = dbManager.connections.write;
  const write = (version: number) =>
    writeServerRows(connection, [
      {
        entity: entities.MobileCarrier,
        keys: ["id", "name", "displayName", "active"],
        rows: Array.from({ length: 500 }, (_, at) => [id(`carrier${at}`), `${version}`, `${version}`, 1]),
        syncedTime: version + 1,
      },
    ]);
  await write(0);
  const text = "{ one: mobileCarriers { name } other: mobileCarriers { displayName } }";
  const seen = new Set<string>();
  let isWriting = true;
  const screen = async () => {
    while (isWriting) {
      const { data, errors } = await ask(text);
      expect(errors).toBeUndefined();
      const { one, other } = data as Record<"one" | "other", Record<string, string>[]>;
      const versions = new Set([...one, ...other].flatMap((carrier) => Object.values(carrier)));
      expect(one).toHaveLength(500);
      expect([...versions]).toHaveLength(1);
      seen.add([...versions].join());
    }
  };
  const screens = Array.from({ length: 50 }, screen);
  for (let version = 1; version <= 5; version++) await write(version);
  isWriting = false;
  await Promise.all(screens);
  expect(seen.size).toBeGreaterThan(1);
});
