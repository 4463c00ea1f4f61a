/*
 * Writes the rules that open another list, ask for a follow-up or make a probe beep after certain
 * answers. A rule carries a test that picks the items it watches; the test runs while the rows are
 * written, and the database gets only the ids of the items found. The same names and lists also
 * tell what an answer of a past day called for, so that past data and rules point to the same
 * actions. Process steps reuse the builder and the writer of rules for lists of their own.
 */
import { RANGE_TYPES, type SoundAlert } from "../../app/bluetooth/probes/soundAlerts";
import { toGlobalId } from "../../app/core/globalId";
import { idOf } from "../../app/core/uuid";
import { ItemType, Rule as RuleTable, RuleAction, RuleHasEntity } from "../../app/database/entities";
import { enums } from "../../app/graphql/types/enums";
import type { CorrectiveActionVariables } from "../../app/listEngine/items/correctiveActionVariables";
import { checklists, type DemoItem, type ItemsOfList } from "./content/checklists";
import { rescues } from "./content/rescues";
import { itemIdOf, templateIdOf, type Times, writeInnerList } from "./location";
import type { Writer } from "./rows";

/** The list that opens when a cooler is too warm. */
const warmCooler: ItemsOfList = {
  title: "Food out of temperature",
  items: [
    { type: ItemType.YesNo, text: "Was the door left open?", required: true, answer: 1 },
    // The food is too warm already; above this limit it must have been so for long.
    { type: ItemType.Measurement, text: "Warmest food inside", required: true, max: 70, answer: 45 },
    {
      type: ItemType.Checkmark,
      text: "Food above 41 °F for more than four hours is thrown away",
      required: true,
      answer: 1,
    },
    { type: ItemType.Checkmark, text: "The rest is moved to another cooler", required: true, answer: 1 },
    { type: ItemType.FreeResponse, text: "What was thrown away?", required: false },
  ],
};

interface Rule {
  readonly name: string;
  readonly isRequired: boolean;
  /** A corrective action, or beeps of a probe. */
  readonly variables: CorrectiveActionVariables | readonly SoundAlert[];
}
interface DemoRule extends Rule {
  readonly watches: (item: DemoItem) => boolean;
}

/** A list to do at once after a measurement that is too warm or too cold. */
export function ifOutOfRange(name: string, list: ItemsOfList): Rule {
  // Only the first range has a condition. The limits themselves are not part of the rule, so one
  // rule can serve items with different limits.
  const variables: CorrectiveActionVariables = {
    listTemplateId: toGlobalId("ListTemplate", templateIdOf(list)),
    repeatType: "NONE",
    ruleConditions: { range1: "OUTSIDE", range2: "NA", range3: "NA" },
  };
  return { name, isRequired: true, variables };
}

/**
 * The id depends on the rule's name alone. actionAfter relies on this: it passes a list's title or
 * COLD_FOOD, which have to equal the names used in the rules below.
 */
const ruleActionIdOf = (rule: string) => idOf("rule action", rule);
const COLD_FOOD = "Cold food stays cold";

/** What the answer of a past day called for. */
export function actionAfter({ ifNo, answer, warmAnswer }: DemoItem) {
  // Compares with 0, so an item without an answer does not count as a "no".
  if (ifNo && answer === 0) return { list: ifNo.list, ruleActionId: ruleActionIdOf(ifNo.list.title) };
  // Without the first test, an item with neither an answer nor a warmAnswer would match, as both
  // are undefined, and would call for the cooler list.
  if (warmAnswer !== undefined && answer === warmAnswer)
    return { list: warmCooler, ruleActionId: ruleActionIdOf(COLD_FOOD) };
  return null;
}

/** A list to do at once after the answer "no". */
const afterNo = checklists.flatMap(({ items }) => items.flatMap(({ ifNo }) => ifNo?.list ?? []));

/** Whoever answers "no" here plans what is to be done, in place of doing it at once. */
const PLANNED_AFTER_NO = ["Is everything dated and within its date?", "Are cups and saucers clean?"];

/**
 * Measurements in TPM are left out, so that their limits are not taken for temperatures.
 */
const isFood = ({ type, template }: DemoItem): boolean =>
  type === ItemType.Measurement && template?.unit !== "TPM";

const rules: readonly DemoRule[] = [
  ...afterNo.map((list): DemoRule => ({
    name: list.title,
    isRequired: true,
    variables: {
      listTemplateId: toGlobalId("ListTemplate", templateIdOf(list)),
      repeatType: "NONE",
      ruleConditions: { resultDouble: "EQUAL_TO" },
      resultDouble: 0,
    },
    // Compares the list objects themselves, so a copy with the same title would not match.
    watches: ({ ifNo }) => ifNo?.list === list,
  })),
  {
    ...ifOutOfRange(COLD_FOOD, warmCooler),
    // An item without a max counts as unlimited and is not watched. A max of 40 or 41 is, one of
    // 70 is not.
    watches: (item) => isFood(item) && (item.max ?? Infinity) <= 41,
  },
  {
    ...ifOutOfRange("Hot food stays hot", rescues.HOLD),
    // A missing min counts as 0 and fails the test, while a min of 135 passes.
    watches: (item) => isFood(item) && (item.min ?? 0) >= 135,
  },
  {
    ...ifOutOfRange("Hot food cools in time", rescues.COOL),
    // Tests for exactly 70, since a mere upper bound would also take in the cold food of the rule
    // above.
    watches: (item) => isFood(item) && item.max === 70,
  },
  {
    name: "What is wrong gets a follow-up",
    isRequired: false,
    variables: { isFollowUp: true, repeatType: "NONE" },
    // Matches the whole text of the question, so a change of wording in the checklists has to be
    // made in PLANNED_AFTER_NO too.
    watches: ({ text }) => PLANNED_AFTER_NO.includes(text),
  },
  {
    name: "Poultry is done",
    isRequired: false,
    variables: [{ range: RANGE_TYPES.ABOVE, temperature: 165, soundEffect: "Triple Beep" }],
    watches: ({ text }) => text === "Roast chicken",
  },
];

export function writeRules(write: Writer, now: number): void {
  const times = { createTime: now, updateTime: now };
  // These lists are what the rules open. The rescue lists that two of the rules refer to are
  // written by writeProducts instead.
  for (const list of [warmCooler, ...afterNo]) writeInnerList(write, list, times);
  // Lists inside a checklist are searched as well, one level deep.
  const lists = checklists.flatMap((list) => [list, ...list.items.flatMap(({ subList }) => subList ?? [])]);
  // `watches` is split off because it is a function for use here, not part of what is stored.
  for (const { watches, ...rule } of rules)
    writeRule(
      write,
      rule,
      lists.flatMap((list) =>
        list.items.flatMap((item, position) => (watches(item) ? itemIdOf(list, position) : [])),
      ),
      times,
    );
}

export function writeRule(
  write: Writer,
  { name, isRequired, variables }: Rule,
  itemIds: readonly string[],
  times: Times,
): void {
  // All ids below come from the name, so two rules with the same name would get the same ids. That
  // includes the rules that writeProducts makes from the titles of the rescue lists.
  const ruleId = idOf("rule", name);
  write(RuleTable, { id: ruleId, name, active: 1, ...times });
  // An array holds beeps of a probe, and a single object describes a corrective action; this
  // decides the type of the action.
  write(RuleAction, {
    id: ruleActionIdOf(name),
    ruleId,
    type: enums.RuleActionType[
      Array.isArray(variables) ? "PROBE_SOUND_ALERTS" : "CREATE_CORRECTIVE_ACTION_LIST_INSTANCE"
    ],
    required: isRequired ? 1 : 0,
    variables: JSON.stringify(variables),
    ...times,
  });
  // One row per watched item; a rule whose test finds nothing is still written, but without such
  // rows.
  for (const entityId of itemIds)
    write(RuleHasEntity, {
      id: idOf("watched by a rule", name, entityId),
      ruleId,
      entityType: enums.RuleEntityTypeEnum.ITEM_TEMPLATE,
      entityId,
      active: 1,
      ...times,
    });
}
