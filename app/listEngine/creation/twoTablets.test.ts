/*
 * Checks that two tablets which work apart end up with the same answers and assignments once they
 * have met, whichever of them sends first. Each test opens the kitchen, lets the tablets work
 * alone one after the other, has them meet and then compares what both read. One driven clock
 * gives the order of events, so what counts as later is set by the order of the calls to alone and
 * not by the order of sending. Data stays from round to round within a test, so each round builds
 * on the one before.
 */
import { expect, test } from "vitest";
import { nowInSeconds } from "../../core/time";
import { dbManager, markRows } from "../../database";
import { NAType } from "../../database/entities";
import { driveClock } from "../../testing/clock";
import { addTemplate, answer, Checkmark, createList, itemNamed, Measurement } from "../../testing/lists.node";
import { insert, LOCATION_ID, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { connectTablets } from "../../testing/tablets.node";
import { assignItem } from "../assignItem";
import { changeList } from "../changeList";

const clock = driveClock();

const OPENING = idOf("opening");
/**
 * The index becomes the sort order, so the fridge gets 0 and the gas 1.
 */
const ENTRIES = ["fridge", "gas"].map((name, sortOrder) => ({
  itemTemplateId: idOf(name),
  listTemplateId: OPENING,
  sortOrder,
  active: 1,
}));

/** Two tablets with a list that is opened anew each day, and what happens on them. */
async function openKitchen() {
  const onTablet = await connectTablets("left", "right");
  await onTablet("left", async () => {
    await addTemplate("opening", [
      { name: "fridge", type: Measurement, usePreviousResult: 1, naType: NAType.OutOfOrder },
      { name: "gas", type: Checkmark },
    ]);
    // The templates are marked on the left tablet, while their entries are not and have to be
    // inserted on the right one by hand.
    await dbManager.runWriteQuery([
      markRows("ListTemplate", [OPENING]),
      markRows(
        "ItemTemplate",
        ENTRIES.map(({ itemTemplateId }) => itemTemplateId),
      ),
    ]);
    await createList(OPENING);
  });
  // Only servers send these.
  await onTablet("right", () => insert("AdHocItemTemplate", ENTRIES));
  // An empty visit online only lets the tablet exchange data, so that the right one has the first
  // list before the tests begin.
  await onTablet("right", async () => {});

  return {
    onTablet,
    /** The other tablet hears of it only when they meet. */
    alone: async (name: string, work: () => Promise<unknown>) => {
      // Ten minutes pass before each piece of work, so two pieces in a row never share a second
      // and the later one is clearly later.
      clock.set(clock.now() + 600_000);
      await onTablet(name, work, { isOnline: false });
    },
    /** The first one to send is the first one named. */
    meet: async (names: readonly string[]) => {
      // Two rounds are needed: the first tablet sends before the second has sent anything, so it
      // can only get the other's changes when it comes round again.
      for (const name of [...names, ...names]) await onTablet(name, async () => {});
    },
    /** Reads something that has to be the same on both. */
    agree: async <T>(read: () => Promise<T>): Promise<T> => {
      // Both read offline, so that reading does not exchange anything and a difference cannot mend
      // itself. A read that creates a list does so on each tablet separately.
      const said = await onTablet("left", read, { isOnline: false });
      expect(await onTablet("right", read, { isOnline: false })).toEqual(said);
      return said;
    },
  };
}

const measure = (resultDouble: number | null) => () => answer("fridge", { resultDouble });
const markBroken = () => answer("fridge", { isMarkedNA: true });

/** What the next list says of the fridge. */
async function nextFridge() {
  // A finished item without a number is taken for out of order, while an unfinished one is open
  // whatever number it holds.
  await createList(OPENING);
  const { resultDouble, completionTime } = await itemNamed("fridge");
  return completionTime === null ? "open" : (resultDouble ?? "out of order");
}

const BOTH_ORDERS = [
  { order: ["left", "right"], first: "left" },
  { order: ["right", "left"], first: "right" },
];

test.each(BOTH_ORDERS)(
  "a list begins with what was measured last, also when the server hears of the $first tablet first",
  async ({ order }) => {
    const { alone, meet, agree, onTablet } = await openKitchen();
    for (const name of order)
      await onTablet(name, () =>
        dbManager.runWriteQuery("UPDATE FeatureToggle SET activated = 1 WHERE uniqueId = 'OUT_OF_ORDER'"),
      );
    // Each row has the work of the left tablet, that of the right one ten minutes later, and what
    // the next list must say. It always follows the later work: after 37 and then an emptied
    // answer the fridge is open and does not fall back to 37.
    for (const [earlier, later, next] of [
      [measure(41), measure(43), 43],
      [measure(39), measure(38), 38],
      [measure(37), measure(null), "open"],
      [measure(null), measure(40), 40],
      [measure(36), markBroken, "out of order"],
      [markBroken, measure(42), 42],
    ] as const) {
      await alone("left", earlier);
      await alone("right", later);
      await meet(order);
      expect(await agree(nextFridge)).toBe(next);
    }
  },
);

/**
 * Gives the work to do and does not do it yet, as the item must be looked up on the tablet where
 * it runs. A null name takes the assignment away.
 */
const assign =
  (name: string | null, isPermanent = true) =>
  async () =>
    assignItem(
      dbManager.connections.write,
      { itemResultId: String((await itemNamed("gas")).id), itemTemplateId: idOf("gas") },
      name === null
        ? null
        : {
            assignedId: idOf(name),
            assignerId: null,
            locationId: LOCATION_ID,
            assignedTime: nowInSeconds(),
            isPermanent,
          },
    );

/** Who has the item in the lists that are there. */
async function holders() {
  // The left join keeps items that nobody has, as null. As each holder comes once, a single entry
  // means that all lists agree, and the sorting makes the tablets comparable.
  const rows = await query(
    `SELECT DISTINCT assignment.assignedId FROM ItemResult result
      LEFT JOIN ItemAssignment assignment ON assignment.id = result.assignmentId WHERE result.itemTemplateId = ?
      ORDER BY assignment.assignedId`,
    idOf("gas"),
  );
  return rows.map(({ assignedId }) => assignedId);
}

/** Who has the item in the lists that are there, and in the next one. */
async function allHolders() {
  // The new list comes first, so that the answer also shows whether the assignment holds for lists
  // made later.
  await createList(OPENING);
  return holders();
}

test.each(BOTH_ORDERS)(
  "whoever got an item last has it in all lists, also when the server hears of the $first tablet first",
  async ({ order }) => {
    const { alone, meet, agree } = await openKitchen();
    for (const [earlier, later] of [
      ["ana", "ben"],
      ["ben", null],
      ["ana", "ana"],
      [null, "ben"],
      [null, null],
    ] as const) {
      await alone("left", assign(earlier));
      await alone("right", assign(later));
      await meet(order);
      // Without a later holder this expects one null, not an empty result, since the items are
      // still there.
      expect(await agree(allHolders)).toEqual([later && idOf(later)]);
    }
  },
);

test("an answered item stays with whoever had it when another tablet gives the item to somebody else", async () => {
  const { alone, meet, agree } = await openKitchen();
  await alone("left", async () => {
    await assign("ana")();
    await answer("gas", { resultDouble: 1 });
  });
  await meet(["left", "right"]);
  for (const isPermanent of [false, true]) {
    await alone("right", async () => {
      await createList(OPENING);
      await assign("ben", isPermanent)();
    });
    await meet(["right", "left"]);
    // The answered list keeps ana in both rounds. In the first, ben only has the list he was given
    // and the next ones are still ana's; in the second he has all but the answered one.
    expect(await agree(allHolders)).toEqual(["ana", "ben"].map(idOf));
  }
});

test.each(BOTH_ORDERS)(
  "whoever covers has the item in its list, though it was given away unheard: the $first tablet is first to send",
  async ({ order }) => {
    const { alone, meet, agree } = await openKitchen();
    await alone("left", assign("ben", false));
    await alone("right", assign("ana"));
    await meet(order);
    // Only the existing list is looked at, since a new one would follow the permanent assignment
    // to ana.
    expect(await agree(holders)).toEqual([idOf("ben")]);
    await alone("left", () => answer("gas", { resultDouble: 1 }));
    await alone("right", assign("cleo"));
    await meet(order);
    expect(await agree(allHolders)).toEqual(["ben", "cleo"].map(idOf));
  },
);

test("a missed list keeps its people until it gets more time", async () => {
  const { alone, meet, agree } = await openKitchen();
  const expireIn = (seconds: number) => async () =>
    changeList(dbManager.connections.write, String((await itemNamed("gas")).listInstanceId), {
      expireTime: nowInSeconds() + seconds,
    });
  await alone("left", assign("ana"));
  // The list expires after 60 seconds and the next work begins ten minutes later, so it is already
  // missed when ben gets the item.
  await alone("left", expireIn(60));
  await alone("left", assign("ben"));
  await meet(["left", "right"]);
  expect(await agree(holders)).toEqual([idOf("ana")]);
  // With an hour more the list is open again and takes up the permanent assignment to ben that it
  // had passed by.
  await alone("left", expireIn(3600));
  await meet(["left", "right"]);
  expect(await agree(holders)).toEqual([idOf("ben")]);
});
