/*
 * Plays out what happens when one tablet deletes a list, or corrects the value behind a corrective
 * action, while another works there unaware. Each story gives the work on both tablets, the lists
 * in which Ben's answers are lost and those that stay open. The table test brings the work to the
 * server in either order, lets both tablets sync again and compares toasts and open lists. The
 * helpers name no tablet: they work in the database of the one whose visit they run in.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { dbManager } from "../../app/database";
import { updateItemResults } from "../../app/listEngine/answers/updateItemResults";
import { planFollowUp } from "../../app/listEngine/creation/ownList";
import { deleteList } from "../../app/listEngine/deleteList";
import { submitListItems } from "../../app/listEngine/submission/submitListItems";
import { writeLiveUpdates } from "../../app/sync/live/SyncConnection";
import { syncUpWorker } from "../../app/sync/tasks/syncUpWorker";
import {
  addRule,
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  Measurement,
  SubList,
  YesNo,
} from "../../app/testing/lists.node";
import { context, insert, query } from "../../app/testing/location.node";
import { idOf } from "../../app/testing/people";
import { connectTablets } from "../../app/testing/tablets.node";

/**
 * Ana's tablet measures in this context as well, so it is the tablet, not the person, that tells
 * the two sides apart.
 */
const asBen = { ...context, personId: idOf("ben") };
const offline = { isOnline: false };

/**
 * Two tablets with the same open list. A soup that is too warm calls for a repair, which need not be done, and a broken
 * machine for a follow-up.
 */
async function openList() {
  const onTablet = await connectTablets("ana", "ben");
  await onTablet("ana", async () => {
    await insert("Person", [{ id: asBen.personId, firstName: "Ben" }]);
    await addTemplate("repair", [{ name: "mop", type: YesNo }]);
    await addTemplate("below", [{ name: "floor", type: YesNo }]);
    await addTemplate("above", [
      { name: "soup", type: Measurement, maxVal: 41 },
      { name: "machine", type: YesNo },
      { name: "section", type: SubList, subListTemplateId: idOf("below") },
    ]);
    const listTemplateId = toGlobalId("ListTemplate", idOf("repair"));
    // A soup of 52 lies above the limit of 41 and raises the repair, and 38 takes it back. Since
    // the repair is not required, the server doesn't bring it back for having been begun.
    await addRule("warm", ["soup"], { listTemplateId, ruleConditions: { range1: "OUTSIDE" } });
    await addRule("broken", ["machine"], { isFollowUp: true });
    await onTablet.publish();
    await createList(idOf("above"));
  });
  return onTablet;
}

/**
 * Looks one level below deleted lists, so the result is empty where the outer list stays or comes
 * back.
 */
const OPEN_BELOW_DELETED = `SELECT list.instanceTitle FROM ListInstance above
  JOIN ItemResult item ON item.listInstanceId = above.id
  JOIN ItemResultSubListInstance link ON link.itemResultId = item.id JOIN ListInstance list ON list.id = link.listInstanceId
  WHERE above.active = 0 AND list.active = 1 AND list.completionTime IS NULL`;

type Work = () => Promise<unknown>;

const rest: Work = async () => {};
/**
 * Takes the first match in no set order, which suits a template with a single list. The test
 * creates more lists from "below" only after the stories' work.
 */
const findList = async (name: string) =>
  String((await query("SELECT id FROM ListInstance WHERE listId = ?", idOf(name)))[0]?.id);
const measure = (soup: number) => answer("soup", { resultDouble: soup }, asBen);
const check = (item: string) => answer(item, { resultDouble: 1 }, asBen);
const reportMachine = () => answer("machine", { resultDouble: 0 }, asBen);
/** Plans to call the technician, and begins with that. */
const planCall = async () => {
  const times = { displayTimestamp: null, deadlineTimestamp: null, expireTimestamp: null };
  const items = ["number", "date"].map((text) => ({ type: Checkmark, text }));
  const own = {
    title: "Call",
    ...times,
    items,
    isForAll: true,
    assignedId: null,
    roleIds: [],
    notifications: [],
  };
  const plan = await planFollowUp(String((await itemNamed("machine")).id), own);
  await dbManager.runWriteQuery(plan);
  // Only one of the two items gets an answer, so the follow-up is begun but not submitted.
  const [item] = await query("SELECT id FROM ItemResult WHERE listInstanceId = ?", plan.id);
  const itemResultId = toGlobalId("ItemResult", String(item?.id));
  await updateItemResults(
    { itemResults: [{ itemResultId, resultDouble: 1 }] },
    asBen,
    dbManager.connections.write,
  );
};
const submit = async (name: string) => {
  const listInstanceId = toGlobalId("ListInstance", await findList(name));
  await submitListItems({ listInstanceId, forceComplete: true }, asBen);
};
const remove = async () => deleteList(dbManager.connections.write, await findList("above"));

interface Story {
  /** What both know. */
  readonly known?: Work;
  /** What Ben has sent before, and Ana has not heard. */
  readonly sent?: Work;
  readonly ben: Work;
  readonly ana: Work;
  /** The lists in which Ben's answer is lost, where Ana's work arrives first, and where his does. */
  readonly lost: readonly [readonly string[], readonly string[]];
  /** The open lists that the deleted one has asked for. */
  readonly stays?: readonly string[];
}

const UNHEARD = "a corrective action goes with a good value from a tablet that never heard of it";

/**
 * The titles in each part of "lost" stand in alphabetical order, since the toasts are sorted
 * before they are compared.
 */
const stories: Readonly<Record<string, Story>> = {
  "a section that was submitted is lost with its list": {
    // Submitting doesn't save the section, since the server looks for a deleted list further up as
    // well.
    ben: async () => {
      await check("floor");
      await submit("below");
    },
    ana: remove,
    lost: [["below"], ["below"]],
  },
  "a deleted list comes back when it is submitted": {
    sent: () => check("floor"),
    ben: () => submit("above"),
    ana: remove,
    lost: [[], []],
  },
  "a corrective action is lost with its list, which somebody deletes without having heard of it": {
    // The value has to come first, since it raises the list that holds the mop. Each of the two
    // answers is lost in a list of its own.
    ben: async () => {
      await measure(52);
      await check("mop");
    },
    ana: remove,
    lost: [
      ["above", "repair"],
      ["above", "repair"],
    ],
  },
  "a follow-up that was planned stays when its list is deleted": {
    known: async () => {
      await reportMachine();
      await planCall();
    },
    ben: rest,
    ana: remove,
    lost: [[], []],
    stays: ["Call"],
  },
  "a follow-up that somebody plans in a deleted list is there": {
    known: reportMachine,
    ben: planCall,
    ana: remove,
    lost: [[], []],
    stays: ["Call"],
  },
  "a corrective action goes with a good value": {
    // Both tablets know the repair before they part. That 52 gives way to 38 is no loss to tell
    // of, but the work in the repair is.
    known: () => measure(52),
    ben: () => check("mop"),
    ana: () => measure(38),
    lost: [["repair"], ["repair"]],
  },
  [UNHEARD]: {
    // Ana can't know of this repair. If Ben's work arrives first, her 38 takes away a repair that
    // he has begun, and he is told. If hers arrives first, no message is expected.
    ben: async () => {
      await measure(52);
      await check("mop");
    },
    ana: () => measure(38),
    lost: [[], ["repair"]],
  },
};

// Seven stories in two orders and one extra run make 15 cases. In the extra one Ana's tablet syncs
// again before Ben's, so it may be the one that takes the repair back.
test.each([
  ...Object.keys(stories).flatMap((name) => [[name, "ana", "ana"] as const, [name, "ben", "ben"] as const]),
  [UNHEARD, "ben", "ana"] as const,
])("%s: the work of %s arrives first, and %s is the first to hear", async (name, first, hearing) => {
  const { known = rest, sent = rest, ana, ben, lost, stays = [] } = stories[name] as Story;
  const onTablet = await openList();
  // Gathers the toasts of both tablets over all visits, so a message that is shown twice fails the
  // test too.
  const news: string[] = [];
  const visit = async (tablet: string, act: Work, options?: typeof offline) => {
    const work = async (device: Parameters<Parameters<typeof onTablet>[1]>[0]) => {
      await act();
      await device.run(syncUpWorker);
      return device;
    };
    const { state } = await onTablet(tablet, work, options);
    news.push(...state.toaster.toastList.map(({ content }) => String(content)));
  };
  // Ana syncs between Ben's two steps, so she hears of "known" but not of "sent".
  for (const [tablet, act] of [
    ["ben", known],
    ["ana", rest],
    ["ben", sent],
  ] as const)
    await visit(tablet, act);
  const apart = [
    ["ana", ana],
    ["ben", ben],
  ] as const;
  // The second tablet is offline as well, so it acts without the first one's work, which the
  // server already has.
  for (const [tablet, act] of first === "ana" ? apart : apart.toReversed()) await visit(tablet, act, offline);
  // People are told with whatever their tablet sends next.
  for (const tablet of [hearing, "ana", "ben"]) await visit(tablet, () => createList(idOf("below")));
  const texts = lost[first === "ana" ? 0 : 1].map(
    (title) =>
      `Ben: An answer to "${title}" came after the list had been deleted or replaced by another one. It does not count.`,
  );
  expect(news.toSorted()).toEqual(texts);
  for (const tablet of ["ana", "ben"])
    expect(await onTablet(tablet, () => query(OPEN_BELOW_DELETED)), tablet).toEqual(
      stays.map((instanceTitle) => ({ instanceTitle })),
    );
});

test("whoever has worked in a corrective action is told, also when their tablet takes it back itself", async () => {
  const onTablet = await openList();
  await onTablet("ben", () => measure(52));
  await onTablet("ana", rest);
  // Nothing runs syncUpWorker here, so the answer waits on Ben's tablet and Ana's good value
  // reaches the server before it.
  await onTablet("ben", () => check("mop"), offline);
  await onTablet("ana", () => measure(38));
  const sql = "SELECT * FROM ItemResult WHERE itemTemplateId = ?";
  const [soup = {}] = onTablet.server.database().query(sql, idOf("soup"));
  const news = await onTablet("ben", async (device) => {
    // The live line brings the good value before anything else.
    const value = { table: "ItemResult", keys: Object.keys(soup), rows: [Object.values(soup)] };
    // Writing the row ahead of the sync lets Ben's tablet take the repair back while his answer in
    // it is still unsent.
    await writeLiveUpdates(device.write, [value], 0);
    await device.run(syncUpWorker);
    return device.state.toaster.toastList;
  });
  expect(news).toHaveLength(1);
});
