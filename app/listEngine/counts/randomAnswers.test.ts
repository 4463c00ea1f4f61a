/*
 * Plays random answers, clearings, skips and submissions on a random tree of lists, and after each
 * step compares the counts stored in the database with a second count made in plain TypeScript.
 * `growTree` builds the templates, the test body picks and runs the steps, and `countByHand`
 * recomputes the lists from whole tables. The `submitted` map lives for the whole run:
 * `countByHand` fills it and reads it again later, so it has to run after every step. A last
 * recount of the open lists must then find nothing to change.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { connectStore } from "../../core/store/bridge";
import { dbManager, type RowOf } from "../../database";
import { entities, type EntityName } from "../../database/entities";
import { ItemType } from "../../database/entities/itemTemplates";
import { type Chance, createChance } from "../../platform/random/chance";
import { driveClock } from "../../testing/clock";
import { addRule, addTemplate, createList, type TestItem } from "../../testing/lists.node";
import { context, forgetMarks, leaveLocation, marks, openLocation, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { updateItemResults } from "../answers/updateItemResults";
import { submitListItems } from "../submission/submitListItems";
import { recountOpenLists } from "./recount";

const NOW = 1_800_000_000;
const STEPS = 40;
const { Checkmark, Formula, Measurement, SubList, Text, YesNo } = ItemType;
const time = driveClock(NOW * 1000);

beforeEach(async () => {
  connectStore({ getState: () => ({}), dispatch: () => {}, onAction: () => () => {} });
  await openLocation();
});
afterEach(async () => {
  await leaveLocation();
});

/** Makes a tree of templates. Each yes-or-no item opens a corrective action when the answer is no. */
async function growTree(chance: Chance, name: string, level: number): Promise<string> {
  // Comes first in each template, since the `shownWhen` conditions below refer to it. An answer of
  // 2 or 3 meets them, 0 or 1 doesn't.
  const items: TestItem[] = [{ name: `${name}heat`, type: Measurement }];
  // The limit is drawn anew on each pass, which gives two to six further items. Drawing it once
  // before the loop would change the tree of every seed.
  for (let at = 0; at < 2 + chance.below(5); at++) {
    // The name is the path from the top, such as `10` for the first item below item `1`, so names
    // stay unique in the whole tree.
    const item = { name: `${name}${at}`, required: chance.below(2) };
    // Sub-lists stop at level 3, which ends the recursion. Listed twice, they are two of six
    // choices above that.
    const type = chance.pick([Checkmark, YesNo, Text, Formula, ...(level < 3 ? [SubList, SubList] : [])]);
    // Tenths make sums inexact on purpose: 0.1 * 3 is 0.30000000000000004, so the counts agree
    // only when both sides round.
    items.push({
      ...item,
      type,
      ...(type === YesNo && { scores: { 0: chance.below(3), 1: 0.1 * chance.below(9) } }),
      ...(type === Formula && { resultFormula: "1" }),
      ...(type === SubList && { subListTemplateId: await growTree(chance, `${name}${at}`, level + 1) }),
      ...(chance.happens(0.3) && {
        shownWhen: [{ item: `${name}heat`, operator: "GREATER_THAN", value: "1" }],
      }),
    });
  }
  return addTemplate(`t${name}`, items, { hideComplete: chance.below(2) });
}

/**
 * Reads inactive rows too. What counts is decided in TypeScript, apart from the SQL under test.
 */
const all = async <N extends EntityName>(name: N) =>
  (await query(`SELECT * FROM ${entities[name].tableName}`)) as unknown as readonly RowOf<
    (typeof entities)[N]
  >[];

interface Counted {
  readonly incomplete: number;
  readonly late: number;
  readonly onTime: number;
  readonly unswept: number;
  readonly score: number | null;
  readonly maxPossibleScore: number | null;
}

type Points = Pick<Counted, "score" | "maxPossibleScore">;

/**
 * Counts every list from its items in the simplest way, to compare with. A submitted one keeps its points, which stand in
 * `submitted`.
 */
async function countByHand(submitted: Map<string, Points>): Promise<ReadonlyMap<string, Counted>> {
  // Everything is loaded up front, so that `count` can call itself without waiting and sees one
  // state.
  const [lists, results, templates, links, actions, scores] = [
    await all("ListInstance"),
    await all("ItemResult"),
    await all("ItemTemplate"),
    await all("ItemResultSubListInstance"),
    await all("RuleAction"),
    await all("ItemScore"),
  ];
  const round = (value: number | null) => (value === null ? null : Number(value.toFixed(6)));

  function count(listId: string): Counted {
    const list = lists.find(({ id }) => id === listId);
    // Without a deadline nothing is late.
    const deadline = list?.deadline ?? Infinity;
    const counted = { incomplete: 0, late: 0, onTime: 0, unswept: 0 };
    // Null until an item with a score turns up, as a list without scores must differ from one with
    // 0 points.
    let [score, maxPossibleScore]: [number | null, number | null] = [null, null];
    for (const item of results) {
      if (item.listInstanceId !== listId) continue;
      const type = templates.find(({ id }) => id === item.itemTemplateId)?.type;
      if (item.isDisplayed === 0 || type === Text || type === Formula) continue;
      if (item.completionTime === null) counted.incomplete += 1;
      else {
        counted[item.completionTime > deadline ? "late" : "onTime"] += 1;
        if (!item.swept) counted.unswept += 1;
      }
      // Links with a rule action lead to corrective actions, which add no points to the list
      // above.
      const subList = links.find((link) => link.itemResultId === item.id && link.ruleActionId === null);
      const own = scores.filter(({ itemTemplateId }) => itemTemplateId === item.itemTemplateId);
      // With scores 0: 2 and 1: 0.3, an answer of 1 gives 0.3 of 2 points, while 3 matches no row
      // and gives null. Without rows the maximum is -Infinity, but then the score is null and the
      // item is passed over before anything is added.
      const given =
        type === SubList && subList?.listInstanceId
          ? count(subList.listInstanceId)
          : {
              score: own.find(({ resultDouble }) => resultDouble === item.resultDouble)?.score ?? null,
              maxPossibleScore: Math.max(...own.map((one) => one.score ?? 0)),
            };
      // Only the points are left out here: an item marked as not applicable has already been
      // counted as late or on time.
      if (given.score === null || item.isMarkedNA) continue;
      score = (score ?? 0) + given.score;
      maxPossibleScore = (maxPossibleScore ?? 0) + (given.maxPossibleScore ?? 0);
    }
    // The first count that sees a list completed fixes its points; later changes of its answers no
    // longer alter them.
    const points = submitted.get(listId) ?? {
      score: round(score),
      maxPossibleScore: round(maxPossibleScore),
    };
    if (list?.completionTime != null) submitted.set(listId, points);
    return { ...counted, ...points };
  }

  // A sub-list item is complete when nothing below it is open, unless it was marked as not applicable.
  for (const { itemResultId, listInstanceId, ruleActionId } of links) {
    const item = results.find(({ id }) => id === itemResultId);
    if (ruleActionId !== null || !item || item.isMarkedNA || !listInstanceId) continue;
    // An open, required corrective action on a displayed item keeps the sub-list item open, even
    // with `incomplete` at 0.
    const isBlocked = results.some(
      (below) =>
        below.listInstanceId === listInstanceId &&
        below.isDisplayed !== 0 &&
        links.some((link) => {
          const raised = lists.find(({ id }) => id === link.listInstanceId);
          const isRequired = actions.find(({ id }) => id === link.ruleActionId)?.required;
          const isOpen = link.active && raised?.active && raised.completionTime === null;
          return link.itemResultId === below.id && isRequired && isOpen;
        }),
    );
    const { incomplete, late, onTime } = count(listInstanceId);
    if (late + onTime > 0)
      expect(item.completionTime !== null, itemResultId ?? "").toBe(incomplete === 0 && !isBlocked);
  }
  return new Map(lists.filter(({ active }) => active).map(({ id }) => [id, count(id)]));
}

test.each(Array.from({ length: 10 }, (_, seed) => seed + 1))(
  "whatever is answered, cleared, skipped and submitted, each list holds the counts of its items: seed %i",
  async (seed) => {
    const chance = createChance(seed);
    await addTemplate("repair", [
      { name: "fix", type: Checkmark },
      { name: "why", type: YesNo, scores: { 1: 2 } },
    ]);
    const variables = { listTemplateId: toGlobalId("ListTemplate", idOf("repair")), repeatType: "ITEM" };
    const template = await growTree(chance, "", 0);
    // Runs after both templates are stored, so it also finds `why`: a corrective action can raise
    // another one.
    const asked = await query("SELECT text FROM ItemTemplate WHERE type = ?", String(YesNo));
    await addRule(
      "rule",
      asked.map(({ text }) => String(text)),
      variables,
      chance.below(2),
    );
    // 200 seconds after the start: step 20 is answered exactly at the deadline and still on time,
    // step 21 is late.
    const top = await createList(template, { deadlineTimestamp: NOW + STEPS * 5 });

    const story: string[] = [];
    const submitted = new Map<string, Points>();
    for (let step = 0; step < STEPS; step++) {
      // Each step needs its own second, because a submitted list takes new points only from a
      // change with the same time as its submission.
      time.set((NOW + step * 10) * 1000);
      // Items of submitted lists stay in the choice. The fixed order lets a seed pick the same
      // items again.
      const items = await query(
        `SELECT item.id, item.listInstanceId, template.type FROM ItemResult item
          JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.type NOT IN (${Text}, ${Formula})
          JOIN ListInstance list ON list.id = item.listInstanceId AND list.active = 1
          WHERE item.isDisplayed = 1 ORDER BY item.rowid`,
      );
      const item = chance.pick(items);
      // A sub-list item is never answered directly, only cleared, skipped or submitted; its
      // completion otherwise follows from the list below.
      const doing = chance.weigh({ answer: item.type === SubList ? 0 : 8, clear: 1, skip: 1, submit: 0.5 });
      const changes = { answer: { resultDouble: chance.below(4) }, clear: {}, skip: { isMarkedNA: true } };
      story.push(`${step}: ${doing} ${String(item.id)} of type ${String(item.type)}`);
      if (doing === "submit") {
        const listInstanceId = toGlobalId("ListInstance", chance.pick([top, String(item.listInstanceId)]));
        await submitListItems({ listInstanceId }, context);
      } else {
        const change = { itemResultId: toGlobalId("ItemResult", String(item.id)), ...changes[doing] };
        await updateItemResults({ itemResults: [change] }, context, dbManager.connections.write);
      }

      const stored = await query("SELECT * FROM ListInstance WHERE active = 1 ORDER BY rowid");
      const byHand = await countByHand(submitted);
      for (const list of stored)
        expect(
          {
            incomplete: list.incompleteCount,
            late: list.lateCount,
            onTime: list.onTimeCount,
            unswept: list.unsweptCount,
            score: list.score,
            maxPossibleScore: list.maxPossibleScore,
          },
          `${String(list.id)} after\n${story.join("\n")}`,
        ).toEqual(byHand.get(String(list.id)));
    }
    // Dropping the earlier marks leaves only those of the recount. As it marks only differences,
    // an empty result shows that the stored counts were already right.
    await forgetMarks();
    await recountOpenLists();
    expect(await marks()).toEqual([]);
  },
);
