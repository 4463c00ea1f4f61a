/*
 * Lets two people work on the same list without hearing of each other, and checks that an item
 * left open never beats an answer, whichever tablet's work arrives first. A story gives what both
 * know, what each then does and what must stand. The test plays it in both orders of arrival, lets
 * the tablets sync until they agree, and compares them with the server. Answers that were set
 * aside must match the messages shown to people.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { quoteNames } from "../../app/database/sql";
import { submitListItems } from "../../app/listEngine/submission/submitListItems";
import { syncUpWorker } from "../../app/sync/tasks/syncUpWorker";
import { driveClock } from "../../app/testing/clock";
import {
  addRule,
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  Measurement,
  SubList,
} from "../../app/testing/lists.node";
import { context, insert, query } from "../../app/testing/location.node";
import { idOf } from "../../app/testing/people";
import { connectTablets } from "../../app/testing/tablets.node";
import { tableOf } from "../data/tables";

const clock = driveClock();
const [ANA, BEN] = [idOf("ana"), idOf("ben")];
/**
 * The plain context acts as Ana, which is why answers given without another context are expected
 * under her id.
 */
const asBen: typeof context = { ...context, personId: BEN };
const ITEMS = ["section", "soup", "floor", "why", "door"] as const;

type Work = () => Promise<unknown>;

/** Two tablets with the same open list. A bad temperature in its section calls for a repair. */
async function openLists() {
  const onTablet = await connectTablets("ana", "ben");
  await onTablet("ana", async () => {
    await insert("Person", [
      { id: ANA, firstName: "Ana" },
      { id: BEN, firstName: "Ben" },
    ]);
    await addTemplate("repair", [{ name: "mop", type: Checkmark }]);
    // With a maximum of 41, a soup of 110 breaks the rule below and calls for a repair, while 38
    // doesn't. The item "why" is only asked when the floor is 0, so a floor of 1 leaves nothing
    // more to answer.
    await addTemplate("below", [
      { name: "soup", type: Measurement, maxVal: 41 },
      { name: "floor", type: Checkmark, required: 0 },
      { name: "why", type: Checkmark, required: 0, shownWhen: [{ item: "floor", value: "0" }] },
    ]);
    await addTemplate("above", [
      { name: "section", type: SubList, subListTemplateId: idOf("below") },
      { name: "door", type: Checkmark, required: 0 },
    ]);
    const listTemplateId = toGlobalId("ListTemplate", idOf("repair"));
    await addRule("cold", ["soup"], { listTemplateId, ruleConditions: { range1: "OUTSIDE" } }, 1);
    await onTablet.publish();
    // The clock was ahead then.
    const now = clock.now();
    // The list is created an hour ahead, while a story moves the clock on by only eight minutes.
    // The answers are therefore given at earlier times than the list's creation, and must still
    // count against items that nobody has touched.
    clock.set(now + 3_600_000);
    await createList(idOf("above"));
    clock.set(now);
  });
  return onTablet;
}

/** What all tablets and the server have in the end, which has to be the same. */
async function readAll(onTablet: Awaited<ReturnType<typeof openLists>>) {
  // Compares only the columns that are sent, in the order of ids, so neither local columns nor the
  // order of arrival matters.
  const read = (name: string) =>
    `SELECT ${quoteNames(tableOf({ tableName: name }).sent)} FROM ${name} ORDER BY id`;
  const tables = ["ItemResult", "ListInstance", "ItemResultSubListInstance", "ItemAudit"].map(read);
  const stored = tables.map((sql) => onTablet.server.database().query(sql));
  const readTablet = async () => {
    expect(await Promise.all(tables.map((sql) => query(sql)))).toEqual(
      stored.map((rows) => rows.map((row) => ({ ...row }))),
    );
    const items = await Promise.all(ITEMS.map(async (name) => [name, await itemNamed(name)] as const));
    const repairs = await query(
      "SELECT id FROM ListInstance WHERE listId = ? AND active = 1",
      idOf("repair"),
    );
    const history = await query(
      `SELECT personId, resultDouble FROM ItemAudit
        WHERE auditPersonId IS NULL AND itemTemplateId IN (SELECT value FROM json_each(?))`,
      JSON.stringify(ITEMS.map(idOf)),
    );
    // Repairs are counted rather than listed, which also shows when both tablets have started one
    // for the same temperature.
    return { items: Object.fromEntries(items), repairs: repairs.length, history };
  };
  // Both reads are offline, so that looking at a tablet doesn't sync it and hide a difference. The
  // two are held against the same server rows, so Ana's result can speak for both.
  await onTablet("ben", readTablet, { isOnline: false });
  return onTablet("ana", readTablet, { isOnline: false });
}

/**
 * Both values are good, so the section is complete without a repair.
 */
const answerSection: Work = async () => {
  await answer("soup", { resultDouble: 38 });
  await answer("floor", { resultDouble: 1 });
};
const mark = (name: string, by = asBen) => answer(name, { isMarkedNA: true }, by);
/** Submits the list of an item. */
const submit = async (name: string, by = context) => {
  // The item decides which list is meant: "soup" submits the list inside the section, "section"
  // the one above it.
  const listId = String((await itemNamed(name)).listInstanceId);
  await submitListItems({ listInstanceId: toGlobalId("ListInstance", listId) }, by);
};

interface Story {
  /** What both know. */
  readonly known?: Work;
  readonly ana: Work;
  readonly ben: Work;
  readonly items: Partial<Record<(typeof ITEMS)[number], object>>;
  readonly repairs?: number;
}

const stories: Readonly<Record<string, Story>> = {
  "a temperature and its repair stay in a section that others mark as not applicable": {
    // Ben's mark may only fill what Ana left open: the floor becomes not applicable, the soup
    // keeps 110 and its repair stays.
    ana: () => answer("soup", { resultDouble: 110 }),
    ben: () => mark("section"),
    items: {
      section: { isMarkedNA: 1 },
      soup: { resultDouble: 110, personId: ANA },
      floor: { isMarkedNA: 1 },
    },
    repairs: 1,
  },
  "a section stays marked as not applicable when others have answered all of it": {
    ana: answerSection,
    ben: () => mark("section"),
    items: {
      section: { isMarkedNA: 1, personId: BEN },
      soup: { resultDouble: 38 },
      floor: { resultDouble: 1 },
    },
  },
  "an answer stays when others take back the mark on its section": {
    // The mark had also completed the items inside. Taking it back must open the floor again, but
    // not the soup that Ana has answered meanwhile.
    known: () => mark("section"),
    ana: () => answer("soup", { resultDouble: 38 }),
    ben: () => answer("section", { isMarkedNA: false }, asBen),
    items: { section: { completionTime: null }, soup: { resultDouble: 38 }, floor: { completionTime: null } },
  },
  "a section that is submitted stays so when others mark it as not applicable": {
    known: answerSection,
    // Submitting the inner list outweighs a mere mark, also when the mark arrives first.
    ana: () => submit("soup"),
    ben: () => mark("section"),
    items: { section: { isMarkedNA: 0, resultId: expect.any(String) }, soup: { resultDouble: 38, swept: 1 } },
  },
  "a section stays as it was when the list above was submitted": {
    ana: async () => {
      await answer("soup", { resultDouble: 38 });
      await submit("soup");
    },
    // Here the mark is submitted with the list above, and so it outweighs Ana's submission of the
    // inner list.
    ben: async () => {
      await mark("section");
      await submit("section", asBen);
    },
    items: { section: { isMarkedNA: 1, personId: BEN, swept: 1 } },
  },
  "whoever submits a list with an item left open, after somebody else, has given no answer": {
    known: answerSection,
    ana: async () => {
      await answer("door", { resultDouble: 1 });
      await submit("section");
    },
    // Ben leaves the door open. It isn't among the expected items; the checks of history and
    // messages at the end make sure that his empty item isn't treated as a late answer.
    ben: () => submit("section", asBen),
    items: { soup: { resultDouble: 38 } },
  },
  "a tap that is taken back changes nothing": {
    ana: () => mark("door", context),
    ben: async () => {
      await answer("door", { resultDouble: 1 }, asBen);
      // An answer without any value takes back the tap before it. Ben's item ends as open as it
      // began, and must not clear Ana's mark when it arrives last.
      await answer("door", {}, asBen);
    },
    items: { door: { isMarkedNA: 1, completionTime: expect.any(Number), personId: ANA, saverId: ANA } },
  },
};

test.each(Object.keys(stories).flatMap((name) => [[name, "ana"] as const, [name, "ben"] as const]))(
  "%s: first arrives what was done by %s",
  async (name, first) => {
    const { known = async () => {}, items, repairs = 0, ...work } = stories[name] as Story;
    const onTablet = await openLists();
    const news: string[] = [];
    // Moves the clock a minute on, does the work, sends it up and collects the messages that the
    // tablet shows.
    const visit = (tablet: string, act: Work = async () => {}) =>
      onTablet(tablet, async (device) => {
        clock.set(clock.now() + 60_000);
        await act();
        await device.run(syncUpWorker);
        news.push(...device.state.toaster.toastList.map(({ content }) => String(content)));
      });
    await visit("ana", known);
    await visit("ben");
    const later = first === "ana" ? "ben" : "ana";
    clock.set(clock.now() + 60_000);
    // This tablet acts a minute before the other but stays offline, so its work arrives second.
    // Time and arrival thus disagree, and neither person knows what the other has done.
    await onTablet(later, work[later], { isOnline: false });
    await visit(first, work[first]);
    // The first visit sends the work that was held back. The rest give both tablets the chance to
    // hear the outcome, send what follows from it and show messages about late answers.
    for (const tablet of [later, first, later, first]) await visit(tablet);

    const { history, ...found } = await readAll(onTablet);
    expect(found).toMatchObject({ items, repairs });
    // Only Ana has given answers that can come too late.
    expect(history).toEqual(news.map(() => ({ personId: ANA, resultDouble: expect.any(Number) })));
    expect(news.filter((text) => !text.startsWith("Ana"))).toEqual([]);
  },
);
