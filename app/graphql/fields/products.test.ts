/*
 * Seeds one location database and sends GraphQL requests through `executeLocal` to see which
 * products, workflows and printers come back. The rows go in once, before the first test, and the
 * tests only read them, so they can run in any order. Many rows exist to be left out: inactive
 * ones, links to another device, lists that have expired. A change to a seeded row can therefore
 * alter the expected result of several tests.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { insert, leaveLocation, openLocation } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { executeLocal } from "../execution";

/**
 * Taken once, so that all the times below are offsets from the same second. The margins of 600
 * seconds keep open lists open, and future ones hidden, while the tests run.
 */
const now = nowInSeconds();
const updateTime = now;

/**
 * Asks as the device "this" with nobody signed in, so whatever comes back depends on the device
 * alone.
 */
async function ask(text: string, variables = {}) {
  const { data, errors } = await executeLocal({
    text,
    variables,
    context: { personId: null, deviceId: idOf("this") },
  });
  // Checked before the data is returned, so a failed request shows its errors instead of a
  // puzzling mismatch later.
  expect(errors).toBeUndefined();
  return data ?? {};
}
/**
 * Keeps the order of the rows, which lets callers check sorting as well as content.
 */
const names = (rows: unknown) => (rows as readonly { readonly name: string }[]).map(({ name }) => name);
const globalId = (type: string, name: string) => toGlobalId(type, idOf(name));

beforeAll(async () => {
  await openLocation();
  await insert("Product", [
    { id: idOf("soup"), name: "Soup", updateTime },
    { id: idOf("pie"), name: "Pie", updateTime, active: 0 },
  ]);
  // The newest variable, of time 9, is inactive. The product's lastVariableUpdateTimestamp is
  // therefore expected to be 8, the highest among the active ones, and the price "$3" must not
  // appear.
  await insert("ProductVariable", [
    { id: idOf("1"), productId: idOf("soup"), key: "price", value: "$4", updateTime: 5 },
    { id: idOf("2"), productId: idOf("soup"), key: "plu", value: "7", updateTime: 8 },
    { id: idOf("3"), productId: idOf("soup"), key: "price", value: "$3", updateTime: 9, active: 0 },
  ]);
  // "cool" and "cool 2" are two versions of one process, as they have the same parentId, and only
  // the second is active. "stop" has no active version at all.
  await insert("Workflow", [
    { id: idOf("cool"), parentId: idOf("cool"), name: "Cooling", active: 0 },
    { id: idOf("cool 2"), parentId: idOf("cool"), name: "Cooling, new" },
    { id: idOf("heat"), parentId: idOf("heat"), name: "Heating" },
    { id: idOf("stop"), parentId: idOf("stop"), name: "Stopped", active: 0 },
  ]);
  // Each entry holds the process, isDefault and active. The link to "heat" is the default but
  // inactive, so the soup has no default workflow. The link to "stop" is active but leads to no
  // active version, so it adds nothing to the allowed ones.
  const links = [
    ["cool", 0, 1],
    ["heat", 1, 0],
    ["stop", 0, 1],
  ] as const;
  // Links name the parent of a workflow, not a version. That is how a link made for "cool" leads
  // to "Cooling, new".
  await insert(
    "ProductHasWorkflow",
    links.map(([process, isDefault, active]) => ({
      id: idOf(process),
      productId: idOf("soup"),
      workflowParentId: idOf(process),
      isDefault,
      active,
      updateTime,
    })),
  );
  // The states hang on the parent too, so both versions of the process have them. "Old" is
  // inactive and is expected in neither.
  await insert("WorkflowState", [
    { id: idOf("s1"), parentId: idOf("s1"), workflowParentId: idOf("cool"), name: "To 70", createTime: 1 },
    { id: idOf("s2"), parentId: idOf("s2"), workflowParentId: idOf("cool"), name: "To 41", createTime: 2 },
    { id: idOf("s3"), parentId: idOf("s3"), workflowParentId: idOf("cool"), name: "Old", active: 0 },
  ]);
  const condition = { workflowStateParentId: idOf("s1"), resolutionType: "SUCCESS", operator: "LESS_THAN" };
  // Only "To 70" has conditions. Of its two for SUCCESS the answer is expected to show 70, not 75,
  // and the one for FAIL, which has no expected result, must not take their place.
  await insert("WorkflowStateCondition", [
    { ...condition, id: idOf("a"), expectedResult: 70 },
    { ...condition, id: idOf("b"), expectedResult: 75 },
    { ...condition, id: idOf("c"), resolutionType: "FAIL" },
  ]);
  // Runs of both versions of the process. Two of their lists are open, and one has expired with what was measured.
  await insert("WorkflowInstance", [
    { id: idOf("run 0"), workflowId: idOf("cool"), status: "FAIL", endTime: now - 1 },
    { id: idOf("run 1"), workflowId: idOf("cool"), batchId: "Kettle 1", status: "SUCCESS" },
    { id: idOf("run 2"), workflowId: idOf("cool 2") },
  ]);
  const list = { displayTime: now - 60, expireTime: now + 600, listId: idOf("check"), active: 1 };
  // Lists 1, 2 and 6 make the expected count of 3. List 3 is completed, 4 has expired with nothing
  // counted on time, and 5 is displayed only in 600 seconds. List 7 is like 6, but its run has
  // ended.
  await insert("ListInstance", [
    { ...list, id: idOf("1"), workflowInstanceId: idOf("run 1") },
    { ...list, id: idOf("2"), workflowInstanceId: idOf("run 2") },
    { ...list, id: idOf("3"), workflowInstanceId: idOf("run 2"), completionTime: now },
    { ...list, id: idOf("4"), workflowInstanceId: idOf("run 2"), expireTime: now - 1 },
    { ...list, id: idOf("5"), workflowInstanceId: idOf("run 2"), displayTime: now + 600 },
    { ...list, id: idOf("6"), workflowInstanceId: idOf("run 2"), expireTime: now - 1, onTimeCount: 1 },
    { ...list, id: idOf("7"), workflowInstanceId: idOf("run 0"), expireTime: now - 1, onTimeCount: 1 },
  ]);

  // `more` is spread last, so it can replace the label size, as it does for "mine".
  const printer = (name: string, more = {}) => ({ id: idOf(name), name, labelSize: "2x1", ...more });
  // Nobody but the device's own link makes "mine" visible, while "shared" needs no link.
  // "unlinked" is a default printer, so a filter on isDefault would show it if the device's access
  // weren't checked as well.
  await insert("Printer", [
    printer("shared", { isShared: 1, isDefault: 1, serial: "S1", lastKnownStatus: "paperOut" }),
    printer("mine", { labelSize: "4x6", backupPrinterId: idOf("removed"), lastStatusCheckTime: 50 }),
    printer("unlinked", { isDefault: 1 }),
    printer("theirs"),
    printer("removed", { isShared: 1, active: 0 }),
  ]);
  // The one active link of this device is to "mine". The second is inactive and the third belongs
  // to another device.
  await insert("DeviceHasPrinter", [
    { id: idOf("1"), deviceId: idOf("this"), printerId: idOf("mine"), printOrder: 3 },
    { id: idOf("2"), deviceId: idOf("this"), printerId: idOf("unlinked"), active: 0 },
    { id: idOf("3"), deviceId: idOf("other"), printerId: idOf("theirs") },
  ]);
});
afterAll(leaveLocation);

test("products tell their variables and the processes that they allow", async () => {
  // Aliases ask for the same field three times: without keys, with one key, and with an empty
  // list, which finds no variables rather than all of them.
  const { products } = await ask(`{ products(sortOrder: { orderBy: "name" }) {
    name lastVariableUpdateTimestamp
    all: productVariables { key value }
    prices: productVariables(keys: ["price"]) { value }
    none: productVariables(keys: []) { value }
    allowedWorkflows { name } defaultWorkflow { name } } }`);
  const nothing = { all: [], prices: [], none: [], allowedWorkflows: [], defaultWorkflow: null };
  // No direction is given, so the names ascend and the pie comes first. The order of the variables
  // isn't asked for, hence `arrayContaining`.
  expect(products).toEqual([
    { name: "Pie", lastVariableUpdateTimestamp: null, ...nothing },
    {
      name: "Soup",
      lastVariableUpdateTimestamp: 8,
      all: expect.arrayContaining([
        { key: "price", value: "$4" },
        { key: "plu", value: "7" },
      ]),
      prices: [{ value: "$4" }],
      none: [],
      allowedWorkflows: [{ name: "Cooling, new" }],
      defaultWorkflow: null,
    },
  ]);
});

// `isActive: false` adds no condition instead of finding the inactive products. The two empty
// lists differ: no productIds match nothing, whereas no workflowParentIds leave the products
// unfiltered. "heat" finds nothing since its link is inactive.
test.each([
  [null, ["Pie", "Soup"]],
  [{ isActive: false }, ["Pie", "Soup"]],
  [{ isActive: true }, ["Soup"]],
  [{ productIds: [] }, []],
  [{ workflowParentIds: [] }, ["Pie", "Soup"]],
  [{ workflowParentIds: [globalId("Workflow", "cool")] }, ["Soup"]],
  [{ workflowParentIds: [globalId("Workflow", "heat")] }, []],
])("finds with %o the products %o", async (filter, expected) => {
  const text = `query($filter: ProductsFilter) {
    products(filter: $filter, sortOrder: { orderBy: "name", orderDirection: "ASC" }) { name } }`;
  expect(names((await ask(text, { filter })).products)).toEqual(expected);
});

test("all versions of a process share its steps and what is in progress", async () => {
  const { workflows } = await ask(
    `query($ids: [ID!]) { workflows(filter: { workflowIds: $ids }, sortOrder: { orderBy: "createTimestamp" }) {
      inProgressCount states { name operator expectedResult } } }`,
    { ids: [globalId("Workflow", "cool"), globalId("Workflow", "cool 2")] },
  );
  // "To 41" has no condition, so its operator and expected result are null.
  const states = [
    { name: "To 70", operator: "LESS_THAN", expectedResult: 70 },
    { name: "To 41", operator: null, expectedResult: null },
  ];
  // Both versions expect the same object, so this holds whichever of them comes first.
  expect(workflows).toEqual([
    { inProgressCount: 3, states },
    { inProgressCount: 3, states },
  ]);
  const text = `query($id: ID!) { node(id: $id) { ... on WorkflowInstance { status batch sensorDevice { id } } } }`;
  const { node } = await ask(text, { id: globalId("WorkflowInstance", "run 1") });
  expect(node).toEqual({ status: "SUCCESS", batch: "Kettle 1", sensorDevice: null });
});

// "mine" has no isDefault and no serial, yet it must be found by `isDefault: false` and must
// survive the exclusion of "S1". The time 50 equals the stored one, which shows that the bound is
// inclusive. PAPER_OUT is stored as "paperOut".
test.each([
  [null, ["mine", "shared"]],
  [{ isDefault: true }, ["shared"]],
  [{ isDefault: false }, ["mine"]],
  [{ labelSizes: ["4x6"] }, ["mine"]],
  [{ printerStatuses: ["PAPER_OUT"] }, ["shared"]],
  [{ lastStatusCheckAfter: 50 }, ["mine"]],
  [{ excludeSerialNumbers: ["S1"] }, ["mine"]],
])("finds with %o the printers %o", async (filter, expected) => {
  const text = "query($filter: PrintersFilter) { printers(filter: $filter) { name } }";
  // The request names no order, so the names are sorted before they are compared.
  expect(names((await ask(text, { filter })).printers).toSorted()).toEqual(expected);
});

test("a removed printer is nowhere to be seen", async () => {
  // The printer is shared, so only active = 0 hides it. It must be gone both when asked for by its
  // id and as the backup that "mine" still refers to.
  const { removed, mine } = await ask(
    `query($removed: ID, $mine: ID) { removed: printer(id: $removed) { name }
      mine: printer(id: $mine) { printOrder backupPrinter { name } } }`,
    { removed: globalId("Printer", "removed"), mine: globalId("Printer", "mine") },
  );
  expect({ removed, mine }).toEqual({ removed: null, mine: { printOrder: 3, backupPrinter: null } });
});
