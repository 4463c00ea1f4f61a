import { expect, test } from "vitest";
import { locationWith } from "../../testing/locationWith.node";
import { idOf } from "../../testing/people";

const [ANA, BEN, CHEFS] = [idOf("ana"), idOf("ben"), idOf("chefs")];
const step = (name: string, listTemplateId: string, more: object = {}) => ({
  id: idOf(name),
  parentId: idOf(name),
  workflowParentId: idOf("cooling"),
  name,
  listTemplateId,
  createTime: 1,
  ...more,
});

const { query } = locationWith({
  Group: [{ id: CHEFS }],
  PersonHasGroup: [{ personId: ANA, groupId: CHEFS }],
  Workflow: [{ id: idOf("cooling"), parentId: idOf("cooling"), name: "Cooling" }],
  ListTemplate: [
    { id: "for chefs", shareAll: 0 },
    { id: "for all", shareAll: 1 },
  ],
  ListPermission: [{ listId: "for chefs", groupId: CHEFS, permissionType: 1 }],
  // Made in one moment. The first step has got a new version since.
  WorkflowState: [
    step("To 70", "for all", { active: 0 }),
    step("To 41", "for all"),
    step("To 75", "for chefs", { parentId: idOf("To 70"), createTime: 2 }),
  ],
});

test.each([
  ["open to chefs", ANA, false],
  ["closed to others", BEN, true],
  ["open until somebody is signed in", null, false],
])("a process that begins with a list for chefs is %s", async (_, personId, isClosed) => {
  expect(await query("{ workflows(filter: {}) { isClosed } }", personId)).toEqual({
    workflows: [{ isClosed }],
  });
});

test("a new version of a step stays in its place", async () => {
  expect(await query("{ workflows(filter: {}) { states { name } } }")).toEqual({
    workflows: [{ states: [{ name: "To 75" }, { name: "To 41" }] }],
  });
});
