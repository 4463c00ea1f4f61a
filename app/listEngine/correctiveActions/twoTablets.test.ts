/*
 * Runs two tablets against one server and checks that both end up with the same corrective actions
 * after working apart. The tests share one driven clock and a setup in which a measured "fridge"
 * or a "wiped" answer opens a repair list. A test lets the tablets work, often offline, then calls
 * `meet`, which syncs them in turns and returns the state that both must agree on. What decides
 * the outcome is which value stands in the end, whether the action is required, whether somebody
 * has begun it, and whether it was deleted or withdrawn.
 */
import { expect, test } from "vitest";
import { type Row, tableOf } from "../../../server/data/tables";
import { toGlobalId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { dbManager } from "../../database";
import { entities } from "../../database/entities";
import { syncUpWorker } from "../../sync/tasks/syncUpWorker";
import { driveClock } from "../../testing/clock";
import {
  addRule,
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  list,
  Measurement,
  YesNo,
} from "../../testing/lists.node";
import { context, insert, PERSON, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { connectTablets } from "../../testing/tablets.node";
import { deleteList } from "../deleteList";
import { submitListItems } from "../submission/submitListItems";

/**
 * One clock drives both tablets, so a test that moves it for one has to put it back before the
 * other works.
 */
const clock = driveClock();
/**
 * The limit is 41, so 38 is a good value, while 52, 53 and 55 break the rule and call for a
 * repair.
 */
const measure = (resultDouble: number) => answer("fridge", { resultDouble });
const submit = (id: unknown) =>
  submitListItems({ listInstanceId: toGlobalId("ListInstance", String(id)) }, context);
/**
 * One answered item is enough for an action to count as begun. The tablet must have the action
 * already, so a measurement that breaks the rule comes first.
 */
const mop = () => answer("mop", { resultDouble: 1 });
/**
 * An action shows up here while both its list and its link are active. Withdrawing clears both,
 * deleting leaves the link, and either way the row is gone.
 */
const ACTIONS = `SELECT list.id, list.completionTime IS NOT NULL AS isDone FROM ItemResultSubListInstance link
  JOIN ListInstance list ON list.id = link.listInstanceId AND list.active = 1
  WHERE link.ruleActionId IN ('${idOf("cold")}', '${idOf("dirty")}') AND link.active = 1 ORDER BY list.createTime, list.id`;

/**
 * Takes the oldest action that is still present, so one has to be open on this tablet.
 */
const deleteAction = async () => {
  const [action] = await query(ACTIONS);
  await deleteList(dbManager.connections.write, String(action?.id));
};
/**
 * The entry is made before the deletion, so a list that wrongly came back would be recognised by
 * its answered "mop".
 */
const mopAndDelete = async () => {
  await mop();
  await deleteAction();
};

/** Two tablets with the same open list, whose fridge has to be repaired above 41 °F, and can be if it isn't wiped. */
async function openLists(listType = "TASK") {
  const onTablet = await connectTablets("left", "right");
  const id = await onTablet("left", async () => {
    await insert("Person", [{ id: PERSON, firstName: "Ana" }]);
    await addTemplate("repair", [
      { name: "mop", type: Checkmark },
      { name: "report", type: Checkmark },
    ]);
    // "wiped" isn't required, so a list can be submitted while it is unanswered, and the tests can
    // use it as a second, independent answer.
    const template = await addTemplate(
      "opening",
      [
        { name: "fridge", type: Measurement, maxVal: 41 },
        { name: "wiped", type: YesNo, required: 0 },
      ],
      { listType },
    );
    // The condition holds for a value outside the item's limits: 52 is above 41 and opens a
    // repair, 38 doesn't.
    const variables = {
      listTemplateId: toGlobalId("ListTemplate", idOf("repair")),
      repeatType: "ITEM",
      ruleConditions: { range1: "OUTSIDE" },
    };
    // The last argument makes this action required, so it blocks the list while open and is kept
    // once begun. The one for "wiped" goes without it and can be withdrawn even then.
    await addRule("cold", ["fridge"], variables, 1);
    await addRule("dirty", ["wiped"], { listTemplateId: variables.listTemplateId });
    await onTablet.publish();
    return createList(template);
  });
  // An empty visit while online brings the list to the right tablet. Without it, the first offline
  // answer there would have no item to go to.
  await onTablet("right", async () => {});
  const offline = (name: string, work: () => Promise<unknown>) => onTablet(name, work, { isOnline: false });
  // Two rounds are needed: in the first the right tablet learns of the left one's work, in the
  // second the left one learns of the right one's, and the last visit passes on whatever that
  // changed.
  const meet = async () => {
    for (const name of ["left", "right", "left", "right"]) await onTablet(name, async () => {});
    // Read offline, so that looking at one tablet can't change what the other is compared with.
    const read = async () => ({
      value: (await itemNamed("fridge")).resultDouble,
      actions: await query(ACTIONS),
      isDirty: (await query("SELECT * FROM DirtyEvent")).length > 0,
    });
    const left = await onTablet("left", read, { isOnline: false });
    // As both results must be equal, the check of `isDirty` below holds for the right tablet too.
    expect(await onTablet("right", read, { isOnline: false })).toEqual(left);
    expect(left.isDirty).toBe(false);
    return left;
  };
  /** Has no corrective action be required. */
  const makeOptional = async () => {
    // Written to each tablet's own database. Afterwards an open action no longer holds up its
    // list, and a good value withdraws it even when somebody has begun it.
    for (const name of ["left", "right"])
      await onTablet(name, () => dbManager.runWriteQuery("UPDATE RuleAction SET required = 0"));
  };
  return { onTablet, offline, meet, id, makeOptional };
}

// Both tablets open the action apart, but its id follows from the item, the rule and the attempt,
// which is 0 on both. So they write one list, and entries from either tablet land in it.
test("two tablets that measure the same open one corrective action, and its list can be submitted", async () => {
  const { onTablet, offline, meet, id } = await openLists();
  await offline("left", () => measure(52));
  await offline("right", async () => {
    await measure(52);
    await mop();
  });
  expect((await meet()).actions).toHaveLength(1);
  await onTablet("left", async () => {
    expect(await itemNamed("mop")).toMatchObject({ resultDouble: 1 });
    await answer("report", { resultDouble: 1 });
    const [action] = await query(ACTIONS);
    // The action goes first: it is required, and its item stays blocked until it is done.
    await submit(action?.id);
    expect((await submit(id)).listInstance.completionTimestamp).not.toBeNull();
  });
  expect((await meet()).actions).toMatchObject([{ isDone: 1 }]);
});

// In each case both tablets start from 52 with its action open, then work offline, the left one
// first. The value of the later answer stands, and the action must fit that value unless it was
// begun or deleted.
test.each<[string, () => Promise<unknown>, () => Promise<unknown>, object]>([
  [
    "a value that breaks its rule has its action, though another one withdrew it",
    () => measure(38),
    () => measure(55),
    { value: 55, actions: [{ isDone: 0 }] },
  ],
  [
    "a good value takes back an action that nobody has begun",
    () => measure(55),
    () => measure(38),
    { value: 38, actions: [] },
  ],
  [
    "an action that somebody has begun stays",
    mop,
    () => measure(38),
    { value: 38, actions: [{ isDone: 0 }] },
  ],
  [
    "an action that somebody has begun comes back",
    () => measure(38),
    mop,
    { value: 38, actions: [{ isDone: 0 }] },
  ],
  [
    "an action that somebody has begun comes back, though only its link was taken as withdrawn",
    async () => {
      // The good value has switched off both the list and its link. The update switches the list
      // on again, so the link alone still says that the action was withdrawn.
      await measure(38);
      await dbManager.runWriteQuery("UPDATE ListInstance SET active = 1 WHERE listId = ?", [idOf("repair")]);
    },
    mop,
    { value: 38, actions: [{ isDone: 0 }] },
  ],
  [
    "an action that somebody has deleted stays so, though its value still breaks the rule",
    deleteAction,
    () => answer("wiped", { resultDouble: 1 }),
    { value: 52, actions: [] },
  ],
])("after two tablets worked apart: %s", async (_, onLeft, onRight, expected) => {
  const { onTablet, offline, meet } = await openLists();
  await onTablet("left", () => measure(52));
  // The right tablet needs the action before it goes offline, since `mop` works in it.
  await onTablet("right", async () => {});
  await offline("left", onLeft);
  await offline("right", onRight);
  expect(await meet()).toMatchObject(expected);
});

// `mopped` tells which list is shown in the end: 1 means that the one with the right tablet's
// entry is back, null that its entry is not.
test.each<[string, () => Promise<unknown>, number | null]>([
  ["comes back with the same answer, and with what others have entered meanwhile", mop, 1],
  ["stays deleted, though the tablet with the answer hasn't heard of that", mopAndDelete, null],
])("an optional action %s", async (_, workOnRight, mopped) => {
  const { onTablet, meet } = await openLists();
  // 0 calls for the optional action, 1 takes it back.
  const wipe = (resultDouble: number) => onTablet("left", () => answer("wiped", { resultDouble }));
  await wipe(0);
  await onTablet("right", async () => {});
  await onTablet("right", workOnRight);
  await wipe(1);
  await wipe(0);
  expect((await meet()).actions).toMatchObject([{ isDone: 0 }]);
  expect(await onTablet("left", () => itemNamed("mop"))).toMatchObject({ resultDouble: mopped });
});

test("the action of a new value shows nothing that was done for an earlier one, also on another tablet", async () => {
  const { onTablet, meet, makeOptional } = await openLists();
  // If it were required, the begun action would be kept at 38 and there would be no new one to
  // look at.
  await makeOptional();
  await onTablet("left", async () => {
    await measure(52);
    await mop();
    await measure(38);
    await measure(55);
  });
  const { actions } = await meet();
  expect(actions).toHaveLength(1);
  const action = await onTablet("right", () => list(String(actions[0]?.id)));
  // Both "mop" and "report" are open. Had the earlier list come back, the counts would be 1 and 1.
  expect(action).toMatchObject({ onTimeCount: 0, incompleteCount: 2 });
});

// In the first case 55 stands at the end and its required action is open, so the log stays open.
// In the second 38 stands, and the action of 52 or 55 must not block it.
test.each([
  ["waits for the corrective action of its value", 38, 55, [{ isDone: 0 }], false],
  ["is not held up by that of a value that is gone", 55, 38, [], true],
])("a log that two tablets work on %s", async (_, onLeft, onRight, actions, isSubmitted) => {
  const { onTablet, offline, meet, id } = await openLists("LOG");
  await offline("left", () => measure(52));
  await offline("left", () => measure(onLeft));
  await offline("right", () => measure(onRight));
  expect(await meet()).toMatchObject({ value: onRight, actions });
  const submitted = await onTablet("left", async () => {
    // "wiped" is still unanswered here, so the log is open in both cases. Answering it completes
    // the log without a call to `submit`, unless an action blocks it.
    const before = (await list(id)).completionTime;
    await answer("wiped", { resultDouble: 1 });
    return [before, (await list(id)).completionTime].map((time) => time !== null);
  });
  expect(submitted).toEqual([false, isSubmitted]);
});

test.each([
  ["a good value has no action", 38, 52, []],
  ["a value that breaks its rule keeps it", 52, 38, [{ isDone: 0 }]],
])(
  "in a list that one tablet submits while the other works on it, %s",
  async (_, submitted, other, actions) => {
    const { onTablet, offline, meet, id, makeOptional } = await openLists();
    // Or the list could not be submitted.
    await makeOptional();
    await onTablet("left", () => measure(52));
    await onTablet("right", async () => {});
    await offline("left", async () => {
      await measure(submitted);
      await submit(id);
    });
    // The left tablet submitted offline, so this one measures without knowing of it. The submitted
    // value must win although this one is later.
    await onTablet("right", () => measure(other));
    expect(await meet()).toMatchObject({ value: submitted, actions });
  },
);

test.each<[string, "ItemTemplate" | "RuleAction", Row]>([
  ["limit", "ItemTemplate", { maxVal: 60 }],
  ["rule", "RuleAction", { variables: JSON.stringify({ ruleConditions: { range1: "NA" } }) }],
])(
  "an open action of a submitted list stays, though the office has loosened the %s since",
  async (_, table, changes) => {
    const { onTablet, meet, id } = await openLists();
    const database = onTablet.server.database();
    const change = (name: typeof table, columns: Row) => {
      // Both ids are passed, but a table holds just one of them: the item's in `ItemTemplate`, the
      // rule action's in `RuleAction`.
      const [row = {}] = database.query(
        `SELECT * FROM "${name}" WHERE id IN (?, ?)`,
        idOf("fridge"),
        idOf("cold"),
      );
      database.update(tableOf(entities[name]), row, columns, database.clock.change());
    };
    // Otherwise the open action would keep the list from being submitted.
    change("RuleAction", { required: 0 });
    await meet();
    await onTablet("left", async () => {
      await measure(52);
      await submit(id);
    });
    // One second ahead, so that the change is later than the submission. With a limit of 60, the
    // value 52 would no longer call for an action.
    change(table, { ...changes, updateTime: nowInSeconds() + 1 });
    expect(await meet()).toMatchObject({ value: 52, actions: [{ isDone: 0 }] });
  },
);

test("a corrective action that was submitted stays so, though the clock of another tablet was ahead", async () => {
  const { onTablet, offline, meet, id } = await openLists();
  await offline("right", async () => {
    // Ten minutes in milliseconds. The action opened here carries times that lie after those of
    // its submission on the left tablet.
    clock.set(clock.now() + 600_000);
    await measure(53);
    clock.set(clock.now() - 600_000);
  });
  await onTablet("left", () => measure(52));
  await meet();
  await onTablet("left", async () => {
    for (const name of ["mop", "report"]) await answer(name, { resultDouble: 1 });
    const [action] = await query(ACTIONS);
    await submit(action?.id);
    expect((await submit(id)).listInstance.completionTimestamp).not.toBeNull();
  });
  expect((await meet()).actions).toMatchObject([{ isDone: 1 }]);
});

test("of two corrective actions that people have begun apart one stays, and who worked in the other is told", async () => {
  const { onTablet, offline, meet } = await openLists();
  await onTablet("left", () => measure(52));
  await onTablet("right", async () => {});
  await offline("left", mop);
  // This tablet doesn't know of the left one's entry, so 38 withdraws the first action and 55
  // opens a second one.
  await onTablet("right", async () => {
    await measure(38);
    await measure(55);
  });
  // The latest "report" is that of the second action.
  await offline("right", () => answer("report", { resultDouble: 1 }));
  const readNews = (name: string) =>
    onTablet(name, async (device) => {
      // Syncs within the visit, so that the messages are counted after the sync has raised them.
      await device.run(syncUpWorker);
      return device.state.toaster.toastList.length;
    });
  // The order matters: the left tablet sends its entry first, and the right one then learns that
  // its own action gives way.
  expect([await readNews("left"), await readNews("right")]).toEqual([0, 1]);
  expect((await meet()).actions).toMatchObject([{ isDone: 0 }]);
});
