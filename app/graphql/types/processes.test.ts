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
  WorkflowState: [step("To 70", "for chefs"), step("To 41", "for all")],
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
