/*
 * Measures whether answering a list stays quick as finished lists pile up, by running the same
 * answers on a tablet with 10,000 of them and on one with 1000. `openTablet` makes one list
 * through the application's own functions, finishes it, multiplies it with SQL and then adds one
 * list that stays open. Both tablets share `dbManager`, which works on one database at a time, so
 * each way takes up its own before a run.
 */
import { toGlobalId } from "../app/core/globalId";
import { dbManager } from "../app/database";
import {
  addRule,
  addTemplate,
  answer,
  Checkmark,
  createList,
  Measurement,
  SubList,
} from "../app/testing/lists.node";
import { insert, PERSON } from "../app/testing/location.node";
import { idOf } from "../app/testing/people";
import { copyRowsSql } from "./fullTablet";
import { openLocation } from "./location";
import type { Comparison, Way, Ways } from "./measure";

/**
 * Lies outside the fridge's limits of 32 and 41, as do all higher values, so each such answer
 * calls for the corrective action.
 */
const TOO_WARM = 50;
const ITEMS = 20;

/**
 * Fills up to 20 items with checkmarks: "opening" brings a section and a fridge, so 18 are added,
 * named "opening 0" to "opening 17".
 */
const itemsOf = (list: string, ...items: Parameters<typeof addTemplate>[1]) => [
  ...items,
  ...Array.from({ length: ITEMS - items.length }, (_, at) => ({ name: `${list} ${at}`, type: Checkmark })),
];

/** A list with a section, and a corrective action for what was measured. */
async function addList(): Promise<void> {
  await createList(idOf("opening"));
  await answer("fridge", { resultDouble: TOO_WARM });
}

/** Opens a tablet that keeps so many finished lists, and has one to answer. */
async function openTablet(digit: string, finished: number) {
  // A copy brings two lists of 20 items, the opening and its kitchen section, so half as many
  // copies as finished lists are enough: 5000 for 10,000.
  const { connection, close } = await openLocation(digit);
  const takeUp = () => dbManager.useDB(connection.fileName);
  await takeUp();
  await insert("Person", [{ id: PERSON }]);
  await addTemplate("repair", [{ name: "repaired", type: Checkmark }]);
  await addTemplate("kitchen", itemsOf("kitchen"));
  const section = { name: "section", type: SubList, subListTemplateId: idOf("kitchen") };
  await addTemplate(
    "opening",
    itemsOf("opening", section, { name: "fridge", type: Measurement, minVal: 32, maxVal: 41 }),
  );
  const repair = {
    listTemplateId: toGlobalId("ListTemplate", idOf("repair")),
    ruleConditions: { range1: "OUTSIDE" },
  };
  await addRule("too warm", ["fridge"], repair, 1);
  await addList();
  // Finishes everything so far, so that the copies are finished too. It has to come before the
  // second `addList`, whose list must stay open.
  await connection.runQuery("UPDATE ItemResult SET completionTime = updateTime");
  await connection.runQuery("UPDATE ListInstance SET completionTime = updateTime");
  // Each time the list, its section and the corrective action.
  for (const table of ["ListInstance", "ItemResult", "ItemResultSubListInstance"] as const)
    await connection.runQuery(copyRowsSql(table, finished / 2));
  // Added last, so it is neither finished nor copied.
  await addList();
  return { takeUp, close };
}

/**
 * Looks at open lists only, since the two tablets differ in their number of finished ones.
 */
const OPEN_LISTS = `SELECT listId, incompleteCount, onTimeCount FROM ListInstance
  WHERE completionTime IS NULL AND active = 1 ORDER BY listId`;

const besideSmallTablet = (run: (round: number) => Promise<unknown>) => async (): Promise<Ways> => {
  // Opened one after the other, as each takes over the shared `dbManager` while it is being
  // filled.
  const [full, small] = [await openTablet("a", 10_000), await openTablet("b", 1000)];
  const wayOn = ({ takeUp }: typeof full): Way => {
    let round = 0;
    return {
      before: takeUp,
      // Each tablet counts its own rounds from 1, so both get the same series of answers: 51, 52
      // and so on for the fridge.
      run: () => run(++round),
      result: () => dbManager.runReadQuery(OPEN_LISTS),
    };
  };
  return {
    product: wayOn(full),
    baseline: wayOn(small),
    close: async () => {
      // The manager's connections are closed before the two locations that they belong to.
      await dbManager.closeAllConnections();
      await Promise.all([full.close(), small.close()]);
    },
  };
};

const goal = { Node: 2, Chromium: 2 };

/** Measured on a tablet with 10,000 finished lists of 20 items, beside one with a tenth of them. */
export const fullLists: readonly Comparison[] = [
  {
    path: "full tablet: an answer with a corrective action",
    goal,
    prepare: besideSmallTablet((round) => answer("fridge", { resultDouble: TOO_WARM + round })),
  },
  {
    path: "full tablet: a section's N/A, given and taken back",
    goal,
    prepare: besideSmallTablet(async () => {
      await answer("section", { isMarkedNA: true });
      // An answer without values takes the mark back, so the next round starts from an unmarked
      // section again.
      await answer("section", {});
    }),
  },
];
