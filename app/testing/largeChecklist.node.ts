/*
 * Builds the templates as plain data and stores them through `addTemplate` and `addRule`, so a
 * location must be open first. The levels hold the same mix of items, and each but the last also
 * has an item that points to the level below. Items refer to each other by ids made from their
 * names, which is why the names begin with their level.
 */
import { toGlobalId } from "../core/globalId";
import {
  addRule,
  addTemplate,
  Checkmark,
  Formula,
  Measurement,
  SubList,
  type TestItem,
  Text,
  YesNo,
} from "./lists.node";
import { idOf } from "./people";

/** The lists of the tree, each a sub-list of the one before. */
export const LEVELS = ["opening", "kitchen", "coldRoom", "fridge"] as const;
const ITEMS_OF_A_LEVEL = 75;

/**
 * Formulas, conditions and the rule all find a measurement by this name, so they must build it
 * here.
 */
const measured = (level: string, at: number) => `${level} heat ${at}`;
const placeholder = (name: string) => `{${toGlobalId("ItemTemplate", idOf(name))}}`;

const levelItems = (level: string, below: string | undefined): readonly TestItem[] => {
  const items: TestItem[] = [
    { name: `${level} title`, type: Text },
    { name: `${level} must`, type: Checkmark },
    ...Array.from({ length: 5 }, (_, at) => ({
      name: measured(level, at),
      type: Measurement,
      required: 0,
      minVal: 32,
      maxVal: 41,
    })),
    ...Array.from({ length: 5 }, (_, at) => ({
      name: `${level} sum ${at}`,
      type: Formula,
      resultFormula: `(${placeholder(measured(level, at))} + ${placeholder(measured(level, 0))}) / 2`,
    })),
    ...Array.from({ length: 3 }, (_, at) => ({
      name: `${level} why ${at}`,
      type: Checkmark,
      required: 0,
      shownWhen: [{ item: measured(level, at), operator: "GREATER_THAN" as const, value: "41" }],
    })),
    ...(below ? [{ name: `${level} list`, type: SubList, required: 0, subListTemplateId: idOf(below) }] : []),
  ];
  // Fills the level up to 75 items. One with a sub-list has 2 + 5 + 5 + 3 + 1 = 16 so far and gets
  // 59 more; the last has 15 and gets 60.
  const rest = Array.from({ length: ITEMS_OF_A_LEVEL - items.length }, (_, at) => ({
    name: `${level} ${at}`,
    type: YesNo,
    required: 0,
    scores: { 0: 0, 1: 5 },
  }));
  return [...items, ...rest];
};

/**
 * Adds the templates of a checklist with three levels of sub-lists, 300 items, formulas and rules. Gives the id of the
 * topmost.
 */
export async function addLargeChecklist(): Promise<string> {
  await addTemplate("repair", [{ name: "repaired", type: Checkmark }]);
  for (const [at, level] of LEVELS.entries()) await addTemplate(level, levelItems(level, LEVELS[at + 1]));
  const tooWarm = {
    listTemplateId: toGlobalId("ListTemplate", idOf("repair")),
    ruleConditions: { range1: "OUTSIDE" },
  };
  // Five measurements on each of four levels give 20 names. The numbers must stay within those
  // that `levelItems` makes.
  const watched = LEVELS.flatMap((level) => [0, 1, 2, 3, 4].map((at) => measured(level, at)));
  await addRule("too warm", watched, tooWarm, 1);
  return idOf(LEVELS[0]);
}
