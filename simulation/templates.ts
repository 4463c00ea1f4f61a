import { toGlobalId } from "../app/core/globalId";
import { idOf } from "../app/core/uuid";
import {
  AdHocItemTemplate,
  ItemFlag,
  ItemFlagConditionType,
  ItemOption,
  ItemOptionSet,
  ItemTemplate,
  ItemTemplateAutoCompleteCondition,
  ItemTemplateConditionalDisplay,
  ItemTemplateFlagCondition,
  ItemTemplateFlagConditionHasItemFlag,
  ItemTemplateFlagConditionSet,
  ItemType,
  ListTemplate,
  Rule,
  RuleAction,
  RuleHasEntity,
} from "../app/database/entities";
import { OPERATOR_TYPES_RAW } from "../app/listEngine/operators";
import type { LocationDatabase } from "../server/data/locationDatabase";
import { renew, type Writer } from "../server/demo/rows";

// The checklists that people fill in. Their templates have their own id as title, which tells them from others.

export const CHECKLIST = "1".repeat(32);
/** A checklist whose answers have consequences: formulas, conditional items, flags and corrective actions. */
export const FOOD = "2".repeat(32);
/** A log with some items of the food list. In logs, only flags and corrective actions follow from answers. */
export const LOG = "6".repeat(32);
/** A checklist with few items, so that several people answer the same one. */
export const SHARED = "7".repeat(32);
const SECTION = "3".repeat(32);
const ACTION = "4".repeat(32);
const FLAG = "5".repeat(32);

/** The coldest and the warmest that food may be. */
const RANGE = { minVal: 33, maxVal: 41 } as const;
/** So many problems are too many. */
export const MANY = 2;

/** The items of the food list whose answers can call for a corrective action. */
export const RULES = {
  warmth: { required: true, repeats: true },
  clean: { required: false, repeats: false },
} as const;

/** Whether an answer raises a flag and calls for a corrective action. */
export const isProblem = (item: string, answer: unknown): boolean =>
  item === "clean"
    ? answer === 0
    : answer !== null && (Number(answer) < RANGE.minVal || Number(answer) > RANGE.maxVal);

type NewItem = Parameters<typeof ItemTemplate.create>[0] & { readonly text: string };

const placeholder = (text: string): string => `{${toGlobalId("ItemTemplate", idOf(FOOD, text))}}`;

const FOOD_ITEMS = [
  { text: "warmth", type: ItemType.Measurement, ...RANGE, itemTemplateFlagConditionSetId: FLAG },
  { text: "clean", type: ItemType.YesNo, itemTemplateFlagConditionSetId: FLAG },
  { text: "reason", type: ItemType.ShortEntry },
  { text: "problems", type: ItemType.YesNo, itemTemplateAutoCompleteConditionId: FLAG },
  { text: "oil", type: ItemType.Measurement, usePreviousResult: 1 },
  {
    text: "sum",
    type: ItemType.Formula,
    resultFormula: `${placeholder("warmth")} + ${placeholder("oil")}`,
  },
  { text: "photo", type: ItemType.Photo, required: 0 },
] as const satisfies readonly NewItem[];
export type FoodItem = (typeof FOOD_ITEMS)[number]["text"];
const LOG_ITEMS: readonly FoodItem[] = ["warmth", "clean", "reason", "sum"];

/** The ids of what can be chosen in the shared list, of which one answer can have several. */
export const COLOURS = ["red", "green", "blue"].map((name) => idOf(SHARED, name));

const writeShared = (write: Writer): void => {
  write(ItemOptionSet, { id: SHARED, parentId: SHARED, active: 1 });
  COLOURS.forEach((id, sortOrder) =>
    write(ItemOption, { id, parentId: id, itemOptionSetId: SHARED, sortOrder }),
  );
  writeTemplate(write, SHARED, [
    { text: "done", type: ItemType.Checkmark },
    { text: "colours", type: ItemType.MultipleChoice, isMultiResult: 1, itemOptionSetId: SHARED },
    { text: "photo", type: ItemType.Photo },
  ]);
};

const writeList = (write: Writer, id: string, itemIds: readonly string[], listType = "TASK"): void => {
  write(ListTemplate, { id, title: id, listType, hideComplete: 0, useForScoring: 0 });
  itemIds.forEach((itemTemplateId, sortOrder) =>
    write(AdHocItemTemplate, { itemTemplateId, listTemplateId: id, sortOrder, active: 1 }),
  );
};

const writeTemplate = (write: Writer, listId: string, items: readonly NewItem[]): void => {
  const ids = items.map(({ text }) => idOf(listId, text));
  items.forEach((item, sortOrder) => {
    const id = ids[sortOrder] ?? "";
    write(ItemTemplate, { id, parentId: id, listId, sortOrder, required: 1, ...item });
  });
  writeList(write, listId, ids);
};

/** Has an answer to an item of the food list call for a corrective action. */
const writeRule = (write: Writer, text: keyof typeof RULES, listTemplateId: string): void => {
  const id = idOf("rule", text);
  const { required, repeats } = RULES[text];
  const variables = JSON.stringify({
    listTemplateId: toGlobalId("ListTemplate", listTemplateId),
    repeatType: repeats ? "ITEM" : "NONE",
    ruleConditions: { range1: "OUTSIDE" },
  });
  write(Rule, { id, active: 1 });
  write(RuleAction, { id, ruleId: id, type: 0, required: Number(required), variables });
  write(RuleHasEntity, { id, ruleId: id, entityType: 0, entityId: idOf(FOOD, text), active: 1 });
};

/** Has the company remove the rule for food that is too warm, whose actions may be open. */
export const removeRule = (database: LocationDatabase): void =>
  renew(database, RuleHasEntity, { id: idOf("rule", "warmth"), active: 0 }, database.clock.read());

/** A "no" and a temperature out of range are problems, which are counted by themselves. */
const writeFlags = (write: Writer): void => {
  write(ItemFlag, { id: FLAG, parentId: FLAG, name: "Problem" });
  write(ItemTemplateFlagConditionSet, { id: FLAG, parentId: FLAG, active: 1 });
  for (const name of ["AnswerNo", "OutsideRange1"] as const) {
    const id = idOf(FLAG, name);
    const condition = ItemFlagConditionType[name];
    write(ItemTemplateFlagCondition, { id, itemTemplateFlagConditionSetId: FLAG, condition });
    write(ItemTemplateFlagConditionHasItemFlag, { itemTemplateFlagConditionId: id, itemFlagParentId: FLAG });
  }
  const isMany = { operator: "GREATER_THAN_OR_EQUAL_TO", numberOfFlags: MANY, resultDouble: 1 };
  write(ItemTemplateAutoCompleteCondition, { id: FLAG, itemFlagParentId: FLAG, ...isMany });
};

export const writeTemplates = (write: Writer): void => {
  writeTemplate(write, SECTION, [
    { text: "done", type: ItemType.Checkmark },
    { text: "entry", type: ItemType.ShortEntry },
  ]);
  writeTemplate(write, ACTION, [
    { text: "done", type: ItemType.Checkmark },
    { text: "section", type: ItemType.SubList, subListTemplateId: SECTION },
  ]);
  writeTemplate(write, CHECKLIST, [
    { text: "done", type: ItemType.Checkmark },
    { text: "entry", type: ItemType.ShortEntry },
    { text: "number", type: ItemType.Number, required: 0 },
    { text: "section", type: ItemType.SubList, subListTemplateId: SECTION },
  ]);
  writeTemplate(write, FOOD, FOOD_ITEMS);
  writeShared(write);
  writeList(
    write,
    LOG,
    LOG_ITEMS.map((text) => idOf(FOOD, text)),
    "LOG",
  );
  writeRule(write, "warmth", ACTION);
  writeRule(write, "clean", SECTION);
  writeFlags(write);
  write(ItemTemplateConditionalDisplay, {
    id: FOOD,
    operator: OPERATOR_TYPES_RAW.indexOf("EQUAL_TO"),
    value: "0",
    conditionalItemTemplateParentId: idOf(FOOD, "clean"),
    displayItemTemplateParentId: idOf(FOOD, "reason"),
  });
};
