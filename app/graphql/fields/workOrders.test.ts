/*
 * Checks who finds which work orders and templates, and how a property leads to its versions and
 * its history. One seeded location serves all the tests. Each runs a GraphQL query as Ana, Ben or
 * nobody, and what is found follows from group, sharing and assignment.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { locationWith } from "../../testing/locationWith.node";

/**
 * Ids of 32 equal characters, so Ana is "aaa…" and the group of cooks "ccc…".
 */
const [ANA, BEN, COOKS] = ["a", "b", "c"].map((digit) => digit.repeat(32)) as [string, string, string];
/**
 * The title is the id, so the names in a result tell which rows were found.
 */
const order = (id: string, listId: string, more: object = {}) => ({ id, listId, instanceTitle: id, ...more });

/**
 * Ana is a cook and Ben is in no group. "repair" isn't shared, so its orders reach Ana through the
 * group's permission and Ben only where he is assigned, as with "oven". "building" is shared with
 * everybody. The property versions "v1" and "v2" have the same parent "v", and "v2" is the newer.
 */
const { query } = locationWith({
  Person: [{ id: ANA }, { id: BEN }],
  Group: [{ id: COOKS }],
  PersonHasGroup: [{ personId: ANA, groupId: COOKS }],
  ListTemplate: [
    {
      id: "repair",
      title: "Repair",
      listType: "WORK_ORDER",
      shareAll: 0,
      referenceName: "REP",
      assignedCanCreate: 1,
    },
    { id: "building", title: "Building", listType: "WORK_ORDER", shareAll: 1, assignedCanCreate: 1 },
    { id: "old", title: "Old", listType: "WORK_ORDER", shareAll: 1, assignedCanCreate: 1, active: 0 },
    { id: "opening", title: "Opening", listType: "TASK", shareAll: 1, assignedCanCreate: 1 },
  ],
  ListPermission: [
    { listId: "repair", groupId: COOKS, permissionType: 1 },
    { listId: "building", groupId: COOKS, permissionType: 2 },
  ],
  WorkOrderInstance: [
    order("fryer", "repair", { displayTime: 3, referenceId: "12" }),
    order("oven", "repair", { displayTime: 2, assignedId: BEN }),
    order("door", "building", { displayTime: 1 }),
    order("lamp", "building", { displayTime: 4, completionTime: 9 }),
    order("roof", "building", { active: 0 }),
  ],
  WorkOrderInstanceProperty: [
    { id: "p1", listInstanceId: "fryer", itemTemplateId: "v1", resultId: "high", sortOrder: 2 },
    { id: "p2", listInstanceId: "fryer", itemTemplateId: "v2", sortOrder: 1 },
    { id: "p3", listInstanceId: "fryer", itemTemplateId: "v2", active: 0 },
  ],
  WorkOrderInstanceHasPropertyAttribute: [{ listInstanceId: "fryer", itemResultId: "p1", type: "PRIORITY" }],
  ItemOption: [{ id: "high", parentId: "high" }],
  ItemTemplate: [
    { id: "v1", parentId: "v", text: "Priority", createTime: 1, active: 0 },
    { id: "v2", parentId: "v", text: "How urgent?", createTime: 2 },
  ],
  ListTemplateHasItemTemplate: [{ listTemplateId: "repair", parentItemTemplateId: "v" }],
  ItemAudit: [
    { id: "a1", listInstanceId: "fryer", itemTemplateId: "v1", createTime: 1, resultText: "Low" },
    {
      id: "a2",
      listInstanceId: "fryer",
      itemTemplateId: "v1",
      createTime: 2,
      resultText: "Normal",
      active: 0,
    },
  ],
});

const names = (found: unknown) => (found as { name: string }[]).map(({ name }) => name);
const idOf = (id: string) => toGlobalId("WorkOrderInstance", id);
const person = (id: string) => `assignedPersonIds: ["${toGlobalId("Person", id)}"]`;

// By descending displayTime the orders are lamp 4, fryer 3, oven 2 and door 1. `isShareAll: false`
// takes the place of the check on the person, so even nobody finds the orders of "repair", and an
// id opens "fryer" likewise. "rep-12" matches the reference name REP joined to the number 12,
// whatever the case. `isAssigned: false` with Ben finds his order and the unassigned ones. Empty
// option lists don't filter.
test.each([
  [ANA, "", ["lamp", "fryer", "oven", "door"]],
  [BEN, "", ["lamp", "oven", "door"]],
  [null, "", ["lamp", "door"]],
  [null, "isShareAll: false", ["fryer", "oven"]],
  [ANA, `searchString: "", completionStatus: INCOMPLETE`, ["fryer", "oven", "door"]],
  [ANA, "completionStatus: COMPLETE", ["lamp"]],
  [ANA, `searchString: "rep-12"`, ["fryer"]],
  [ANA, `searchString: "OVE"`, ["oven"]],
  [ANA, "isActive: false", ["roof"]],
  [null, `instanceIds: ["${idOf("fryer")}"]`, ["fryer"]],
  [ANA, "isAssigned: true", ["oven"]],
  [ANA, `isAssigned: true, ${person(ANA)}`, []],
  [ANA, `isAssigned: false, ${person(BEN)}`, ["lamp", "fryer", "oven", "door"]],
  [ANA, `priorityItemOptionParentIds: ["${toGlobalId("ItemOption", "high")}"]`, ["fryer"]],
  [ANA, "priorityItemOptionParentIds: [], statusItemOptionParentIds: []", ["lamp", "fryer", "oven", "door"]],
])("%s finds with { %s } the work orders %o", async (personId, filter, expected) => {
  const { workOrderInstances } = await query(
    `{ workOrderInstances(filter: { ${filter} }, sortOrder: { orderBy: "displayTimestamp", orderDirection: "DESC" }) { name } }`,
    personId,
  );
  expect(names(workOrderInstances)).toEqual(expected);
});

// Without `isActive` the inactive "Old" is offered too. "Opening" is never expected, being of type
// TASK. Ben has only the shared template.
test.each([
  [ANA, "", ["Building", "Old", "Repair"]],
  [ANA, "isActive: true", ["Building", "Repair"]],
  [BEN, "isActive: true", ["Building"]],
  [ANA, `ids: ["${toGlobalId("WorkOrderTemplate", "repair")}"]`, ["Repair"]],
])("%s may start with { %s } the templates %o", async (personId, filter, expected) => {
  const { workOrderTemplates } = await query(
    `{ workOrderTemplates(filter: { ${filter} }, sortOrder: { orderBy: "name", orderDirection: "ASC" }) { name } }`,
    personId,
  );
  expect(names(workOrderTemplates)).toEqual(expected);
});

test("a property leads to its newest version and to what it was before", async () => {
  // The template shows just the newest version of the property, although it is linked to the
  // parent "v".
  const { workOrderInstance } = await query(`{ workOrderInstance(id: "${idOf("fryer")}") {
    template { properties { name } rolesAssigned { id } }
    instanceProperties { templateProperty { name parentId } currentTemplateProperty { name }
      instancePropertyHistory { propertyText } } } }`);
  const parentId = toGlobalId("WorkOrderTemplateProperty", "v");
  const currentTemplateProperty = { name: "How urgent?" };
  // "p2" comes first by its sortOrder of 1, and the inactive "p3" is left out. Both audits belong
  // to "v1", so only "p1" has a history. It runs from newest to oldest and includes the inactive
  // audit "Normal".
  expect(workOrderInstance).toEqual({
    template: { properties: [{ name: "How urgent?" }], rolesAssigned: [{ id: toGlobalId("Role", COOKS) }] },
    instanceProperties: [
      {
        templateProperty: { name: "How urgent?", parentId },
        currentTemplateProperty,
        instancePropertyHistory: [],
      },
      {
        templateProperty: { name: "Priority", parentId },
        currentTemplateProperty,
        instancePropertyHistory: [{ propertyText: "Normal" }, { propertyText: "Low" }],
      },
    ],
  });
});
