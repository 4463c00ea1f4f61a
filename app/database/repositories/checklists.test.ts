import { expect, test } from "vitest";
import { emptyDatabase } from "../../testing/database.node";
import { ItemFlagConditionType as is, ItemType, NAType } from "../entities";
import { getFlagConditions } from "./ItemFlagRepository";

const database = emptyDatabase();
const { write } = database;

const NO_RANGES = { minVal: null, maxVal: null, minVal2: null, maxVal2: null, minVal3: null, maxVal3: null };
const fridge = {
  id: "fridge",
  type: ItemType.Measurement as number,
  itemTemplateAutoCompleteConditionId: null,
  ...NO_RANGES,
  minVal: 0,
  maxVal: 5,
};

test.each([
  ["yes", { ...fridge, type: ItemType.YesNo }, 1, [is.AnswerYes]],
  ["anything else is no", { ...fridge, type: ItemType.YesNo }, 2, [is.AnswerNo]],
  ["a bound belongs to its range", fridge, 5, [is.InsideRange1]],
  ["above", fridge, 5.1, [is.OutsideRange1]],
  ["an open side, beside another range", { ...fridge, maxVal2: 10 }, -3, [is.OutsideRange1, is.InsideRange2]],
  ["no range", { ...fridge, ...NO_RANGES }, 7, []],
  ["another type", { ...fridge, type: ItemType.Text }, 7, []],
])("the situation of an answer: %s", (_, template, value, conditions) => {
  expect(getFlagConditions(template, value)).toEqual(conditions);
});

test("an answer raises its flags, takes back those of the answer before, and revives them later", async () => {
  await write({
    ItemTemplate: [{ id: "fridge", itemTemplateFlagConditionSetId: "set" }],
    ItemTemplateFlagConditionSet: [{ id: "set" }],
    ItemTemplateFlagCondition: [
      { id: "warm", itemTemplateFlagConditionSetId: "set", condition: is.OutsideRange1, conditionStatus: 2 },
      { id: "good", itemTemplateFlagConditionSetId: "set", condition: is.InsideRange1, conditionStatus: 1 },
    ],
    ItemTemplateFlagConditionHasItemFlag: [
      { itemTemplateFlagConditionId: "warm", itemFlagParentId: "red" },
      { itemTemplateFlagConditionId: "good", itemFlagParentId: "green" },
    ],
    ItemFlag: [
      { id: "red1", parentId: "red", name: "Too warm", active: 0 },
      { id: "red2", parentId: "red", name: "Too warm", textColor: "#f00" },
      { id: "green1", parentId: "green", name: "Fine" },
    ],
  });
  const answer = async (value: number | null) => {
    const flags = database.connection.getRepository("ItemResultHasItemFlag");
    const active = await flags.updateAndGetActiveResultFlags(fridge, value, "result", "here", 5);
    await flags.save();
    return active;
  };
  const [warm] = await answer(9);
  expect(warm).toMatchObject({
    conditionStatus: 2,
    itemFlag: { id: "red2", name: "Too warm", color: "#f00" },
  });
  expect((await answer(3)).map(({ itemFlag }) => itemFlag.name)).toEqual(["Fine"]);
  expect(await answer(9)).toEqual([warm]);
  expect(await answer(null)).toEqual([]);
  const rows = await database.connection.getRepository("ItemResultHasItemFlag").find();
  expect(rows.map(({ itemFlagId, active }) => [itemFlagId, active])).toEqual([
    ["red2", 0],
    ["green1", 0],
  ]);

  // The same flag comes from another tablet after the rows were read.
  const two = [1, 2].map(() => database.connection.getRepository("ItemResultHasItemFlag"));
  for (const flags of two) await flags.updateAndGetActiveResultFlags(fridge, 9, "other", "here", 5);
  for (const flags of two) await flags.save();
  expect(await two[0]?.find({ where: { itemResultId: "other" } })).toHaveLength(1);
});

const inSubList = {
  ItemTemplate: [
    { id: "soups", listId: "day", parentId: "soupsItem" },
    { id: "heat", listId: "soup", parentId: "heatItem" },
  ],
  ListInstance: [{ id: "monday" }, { id: "mondaySoup" }, { id: "tuesday" }],
  ItemResult: [
    { id: "mondaySoups", listInstanceId: "monday", itemTemplateId: "soups" },
    { id: "mondayHeat", listInstanceId: "mondaySoup", itemTemplateId: "heat" },
  ],
  ItemResultSubListInstance: [{ id: "link", itemResultId: "mondaySoups", listInstanceId: "mondaySoup" }],
};

const answer = async (resultDouble: number | null, other: object = {}) => {
  const values = database.connection.getRepository("ItemTemplateSavedValue");
  const saved = await values.getSavedValue({
    itemResultId: "mondayHeat",
    itemTemplate: { type: ItemType.Measurement, naType: null, usePreviousResult: 1, parentId: "heatItem" },
    systemRecorded: false,
    isManuallyMarkingNA: false,
    locationId: "here",
    resultDouble,
    ...other,
  });
  await values.save();
  return saved;
};

test("remembers an answer for the next list of the same kind, until somebody clears it", async () => {
  await write(inSubList);
  const nothing = { savedValue: null, useSavedValue: false };
  expect(await answer(null, { systemRecorded: true })).toEqual(nothing);
  expect(await answer(4.2)).toEqual({ savedValue: 4.2, useSavedValue: true });
  expect(await answer(null, { systemRecorded: true })).toEqual({ savedValue: 4.2, useSavedValue: true });
  expect(await database.connection.getRepository("ItemTemplateSavedValue").find()).toMatchObject([
    { itemTemplatePath: "day/soupsItem/soup/heatItem", lastRecordedValue: 4.2, active: 1 },
  ]);
  expect(await answer(null)).toEqual(nothing);
  expect(await answer(null, { systemRecorded: true })).toEqual(nothing);

  const broken = {
    type: ItemType.YesNo,
    naType: NAType.OutOfOrder,
    usePreviousResult: 0,
    parentId: "heatItem",
  };
  const markBroken = () => answer(null, { itemTemplate: broken, isManuallyMarkingNA: true });
  expect(await markBroken()).toEqual(nothing);
  await write({ FeatureToggle: [{ uniqueId: "OUT_OF_ORDER", activated: 1 }] });
  expect(await markBroken()).toEqual({ savedValue: null, useSavedValue: true });
});

test("of several rows for one place the latest counts, and the next change leaves one", async () => {
  const place = { itemTemplatePath: "day/soupsItem/soup/heatItem", active: 1 };
  // Another device's clock is far ahead.
  const ahead = 4_000_000_000;
  await write({
    ...inSubList,
    ItemTemplateSavedValue: [
      { id: "a", ...place, lastRecordedValue: 41, updateTime: 5 },
      { id: "b", ...place, lastRecordedValue: 43, updateTime: ahead },
    ],
  });
  const stored = async () =>
    (await database.connection.getRepository("ItemTemplateSavedValue").find({ where: { active: 1 } })).map(
      ({ lastRecordedValue, updateTime }) => [lastRecordedValue, updateTime],
    );
  const recorded = { systemRecorded: true };
  expect(await answer(null, recorded)).toMatchObject({ savedValue: 43 });
  await answer(38);
  expect(await stored()).toEqual([[38, ahead + 1]]);
  await answer(null);
  await answer(39);
  expect(await stored()).toEqual([[39, ahead + 3]]);
});

test("a deleted list takes the lists below its items along", async () => {
  await write(inSubList);
  const lists = database.connection.getRepository("ListInstance");
  await lists.deleteWithChildren("monday");
  await lists.save();
  expect(await lists.find({ where: { active: 1 }, select: ["id"] })).toEqual([{ id: "tuesday" }]);
});

test("clearing answers clears their chosen values, and marks each changed row once", async () => {
  await write({
    ItemResult: [{ id: "r1", resultDouble: 3, completionTime: 5 }],
    ItemResultValue: [
      { id: "v1", itemResultId: "r1", active: 1, updateTime: 1 },
      { id: "v2", itemResultId: "other", active: 1, updateTime: 1 },
    ],
  });
  await database.connection.runQuery("DELETE FROM DirtyEvent");
  const results = database.connection.getRepository("ItemResult");
  await results.clearResult("r1");
  await results.save();
  expect(await results.findOne()).toMatchObject({ id: "r1", resultDouble: null, completionTime: null });
  expect(await database.connection.runQuery("SELECT itemId FROM DirtyEvent ORDER BY id")).toEqual([
    { itemId: "r1" },
    { itemId: "v1" },
  ]);
});

test("an assignment ends with the last answer that it was made for", async () => {
  await write({
    ItemAssignment: [{ id: "used" }, { id: "orphaned" }, { id: "permanent", itemTemplateId: "fridge" }],
    ItemResult: [{ id: "r1", assignmentId: "used" }],
  });
  const assignments = database.connection.getRepository("ItemAssignment");
  await assignments.deactivateOrphanedAssignments();
  await assignments.save();
  expect(await assignments.find({ where: { active: 0 }, select: ["id"] })).toEqual([{ id: "orphaned" }]);
});
