/*
 * Runs two tablets, Ana's and Ben's, against one server and checks what becomes of changes that
 * they make without having heard of each other. The tests start from shareList, which gives both
 * tablets the same open list, then switch between offline calls, in which the tablets drift apart,
 * and online calls, which let them sync. What stands on an item and what has gone into its history
 * is read back from the tablets' own databases, mostly through answersTo. The order of the calls
 * is the substance of each test: it decides who has heard what, and which message reaches the
 * server first.
 */
import { expect, test } from "vitest";
import type { RunningServer } from "..";
import { toGlobalId } from "../../app/core/globalId";
import { type Connection, dbManager } from "../../app/database";
import { ItemFlagConditionType, PeripheralType, SensorReadingTypeEnum } from "../../app/database/entities";
import { deleteList } from "../../app/listEngine/deleteList";
import { submitListItems } from "../../app/listEngine/submission/submitListItems";
import { files } from "../../app/platform/files";
import { type Mark, syncUp } from "../../app/sync/engine/syncUp";
import { writeLiveUpdates } from "../../app/sync/live/SyncConnection";
import { syncDown } from "../../app/sync/tasks/syncDownTask";
import { syncUpWorker } from "../../app/sync/tasks/syncUpWorker";
import { stopClock } from "../../app/testing/clock";
import {
  addRule,
  addTemplate,
  answer,
  createList,
  Checkmark,
  Formula,
  itemNamed,
  list,
  Measurement,
  MultipleChoice,
  Photo,
  ShortEntry,
  SubList,
  type TestItem,
  YesNo,
} from "../../app/testing/lists.node";
import { context, insert, query } from "../../app/testing/location.node";
import { idOf } from "../../app/testing/people";
import { connectTablets } from "../../app/testing/tablets.node";

const [ANA, BEN] = [idOf("ana"), idOf("ben")];
/**
 * The plain context stands for Ana. What is answered on Ben's tablet without this one counts as
 * hers.
 */
const asBen = { ...context, personId: BEN };
/**
 * Only keeps onTablet from syncing by itself. A test can still send or fetch within such a call,
 * by running syncUpWorker, syncDown or syncUp, and that reaches the server.
 */
const offline = { isOnline: false };

/** Two tablets with the same open list, of which each will hear only after both have changed it. */
async function shareList(items: readonly TestItem[], below: readonly TestItem[] = []) {
  const onTablet = await connectTablets("ana", "ben");
  const id = await onTablet("ana", async () => {
    // answersTo and the messages about lost answers show first names, so both people need a row.
    await insert("Person", [
      { id: ANA, firstName: "Ana" },
      { id: BEN, firstName: "Ben" },
    ]);
    // Goes in before "above", whose sections name it as their template. Without items it stays an
    // empty template that nothing refers to.
    await addTemplate("below", below);
    await addTemplate("above", items);
    // Hands out the templates and people that were just inserted. Tests that add options or rules
    // later have to publish again.
    await onTablet.publish();
    return createList(idOf("above"));
  });
  // An online call with nothing to do just lets the tablet sync. Without this one Ben would have
  // no list to answer offline.
  await onTablet("ben", async () => {});
  // Submits as Ana, whichever tablet it runs on, since it takes the plain context.
  const submit = () => submitListItems({ listInstanceId: toGlobalId("ListInstance", id) }, context);
  return { onTablet, id, submit };
}

/**
 * The name becomes the file name, so two photos in one test need different ones. The completion
 * time is fixed at 5, which the test about vanishing photos reads back to see that the item is
 * still done.
 */
const takePhoto = async (item: string, name: string, by = context) => {
  await files.write(`captured/${name}.jpg`, name);
  await answer(item, { photos: [{ photoPath: `captured/${name}.jpg` }], itemCompletionTimestamp: 5 }, by);
};
/**
 * Gives the ids of the photos that this tablet knows and that haven't been taken away. A photo
 * that only the other tablet has is missing from the result.
 */
const photosOf = async (item: string) => {
  const photos = await query(
    "SELECT resultId FROM ItemResultValue WHERE itemResultId = ? AND active = 1",
    String((await itemNamed(item)).id),
  );
  return photos.map(({ resultId }) => String(resultId));
};
/**
 * Names the photos to take away one by one, so a photo that the tablet hasn't heard of is not
 * among them. Takes the ids as photosOf gives them.
 */
const removePhotos = (item: string, photos: readonly string[], by = context) =>
  answer(
    item,
    {
      photos: photos.map((id) => ({ resultId: toGlobalId("CompanyFile", id), deleted: true })),
      itemCompletionTimestamp: 5,
    },
    by,
  );
/**
 * Counts the choices of an entry whether they are active or not. The entries come in no set order,
 * so a test that expects several should not compare them as a list.
 */
const historyOf = (item: string) =>
  query(
    `SELECT audit.personId, audit.resultDouble, (SELECT count(*) FROM ItemAuditValue WHERE itemAuditId = audit.id) AS chosen
      FROM ItemAudit audit WHERE itemTemplateId = ?`,
    idOf(item),
  );

test("of two answers that were given unheard the earlier one stands in the history, and photos of both stay", async () => {
  const { onTablet } = await shareList([
    { name: "soup", type: Measurement, allowGalleryImage: 1 },
    { name: "display", type: Photo },
    { name: "clean", type: YesNo },
    { name: "sum", type: Formula, resultFormula: `{${toGlobalId("ItemTemplate", idOf("soup"))}} + 1` },
  ]);
  // The value also goes into the names of the photos, which keeps the files of the two tablets
  // apart.
  const answerAll = (soup: number, by: typeof context) => async () => {
    await answer("soup", { resultDouble: soup }, by);
    await takePhoto("soup", `soup${soup}`, by);
    await takePhoto("display", `display${soup}`, by);
    await answer("clean", { resultDouble: 1 }, by);
  };
  // Ana answers first but offline, so Ben's 38 reaches the server before her 63. Hers comes in
  // last and stands; his goes into the history.
  await onTablet("ana", answerAll(63, context), offline);
  await onTablet("ben", answerAll(38, asBen));
  // Ana sends what she did offline, Ben hears of it, and Ana syncs once more, in case his turn has
  // brought something new.
  for (const name of ["ana", "ben", "ana"]) await onTablet(name, async () => {});
  // The checks run offline, so that each tablet is read as the rounds above have left it.
  for (const name of ["ana", "ben"])
    await onTablet(
      name,
      async () => {
        expect(await itemNamed("soup")).toMatchObject({ resultDouble: 63, personId: ANA });
        // No choices go with Ben's entry, because his photo stays on the item itself, next to
        // Ana's.
        expect(await historyOf("soup")).toEqual([{ personId: BEN, resultDouble: 38, chosen: 0 }]);
        for (const item of ["soup", "display"]) expect(await photosOf(item)).toHaveLength(2);
        // Neither photos that add up, nor the same answer given twice, nor a sum that is worked
        // out leaves an entry.
        for (const item of ["display", "clean", "sum"]) expect(await historyOf(item)).toEqual([]);
      },
      offline,
    );
});

test("a list is on record as it was submitted, with all that followed from its answers", async () => {
  // A formula names an item by its global id in braces.
  const named = (item: string) => `{${toGlobalId("ItemTemplate", idOf(item))}}`;
  const { onTablet, id, submit } = await shareList([
    { name: "boxes", type: Measurement },
    { name: "weight", type: Measurement },
    { name: "total", type: Formula, resultFormula: `${named("boxes")} * ${named("weight")}` },
    { name: "whole", type: YesNo, scores: { 0: 0, 1: 5 } },
    { name: "damage", type: Measurement, shownWhen: [{ item: "whole", value: "0" }] },
  ]);
  await onTablet("ana", async () => {
    await answer("boxes", { resultDouble: 10 });
    await answer("weight", { resultDouble: 2 });
    await answer("whole", { resultDouble: 1 });
  });
  // Ben has to know the answers before Ana submits, so that what he does next is a change to them.
  await onTablet("ben", async () => {});
  await onTablet("ana", submit, offline);
  // In an open list these answers would make the total 10 * 6 = 60 and the score 0, and would show
  // "damage". Ben doesn't know that Ana has submitted the list already.
  await onTablet("ben", async () => {
    await answer("weight", { resultDouble: 6 }, asBen);
    await answer("whole", { resultDouble: 0 }, asBen);
    await answer("damage", { resultDouble: 3 }, asBen);
  });
  for (const name of ["ana", "ben", "ana"]) await onTablet(name, async () => {});
  for (const name of ["ana", "ben"])
    await onTablet(
      name,
      async () => {
        // The score is the 5 points for "whole" with the value 1, as Ana submitted it. Ben's 0
        // would have brought none.
        expect(await list(id)).toMatchObject({
          incompleteCount: 0,
          completionTime: expect.any(Number),
          score: 5,
        });
        expect(await itemNamed("weight")).toMatchObject({ resultDouble: 2, personId: ANA });
        expect(await itemNamed("total")).toMatchObject({ resultDouble: 20 });
        // Hidden and empty again, since "whole" stands at 1 and the item shows only at 0. Ben's 3
        // is kept in the history instead.
        expect(await itemNamed("damage")).toMatchObject({ resultDouble: null, isDisplayed: 0 });
        expect(await historyOf("damage")).toEqual([{ personId: BEN, resultDouble: 3, chosen: 0 }]);
      },
      offline,
    );
});

test.each([
  ["comes first", false],
  ["comes later", true],
])(
  "whoever has answered a list that others delete unheard is told once, also of lists below: the deletion %s",
  async (_, isOnline) => {
    const { onTablet, id } = await shareList(
      [
        { name: "door", type: YesNo },
        { name: "section", type: SubList, subListTemplateId: idOf("below") },
      ],
      [{ name: "floor", type: YesNo }],
    );
    // The news comes with the answer to a message, so a new list is made to have something to
    // send. The toasts are read in the same call, right after syncUpWorker has run.
    const readNews = () =>
      onTablet("ben", async (device) => {
        await createList(idOf("above"));
        await device.run(syncUpWorker);
        return device.state.toaster.toastList.map(({ content }) => String(content));
      });
    // Online, Ben's answers are on the server before Ana deletes the list. Offline, they arrive
    // with the first readNews, when the list is gone.
    await onTablet(
      "ben",
      async () => {
        await answer("door", { resultDouble: 1 }, asBen);
        await answer("floor", { resultDouble: 1 }, asBen);
      },
      { isOnline },
    );
    const news = await onTablet("ana", async (device) => {
      // Ana's own answer is lost with the list as well, but whoever deletes a list needs no
      // message about it.
      await answer("door", { resultDouble: 1 });
      await deleteList(dbManager.connections.write, id);
      await device.run(syncUpWorker);
      return device.state.toaster.toastList;
    });
    expect(news).toEqual([]);
    const lost = (title: string) =>
      `Ben: An answer to "${title}" came after the list had been deleted or replaced by another one. It does not count.`;
    // One message for "door" in the list itself and one for "floor" in the list below. They are
    // sorted because their order doesn't matter.
    expect((await readNews()).toSorted()).toEqual([lost("above"), lost("below")]);
    // A second message from the same tablet brings nothing, so the news isn't repeated.
    expect(await readNews()).toEqual([]);
  },
);

test("no photo vanishes: one stays when the others are taken away, or goes into the history of a submitted list", async () => {
  const { onTablet, submit } = await shareList([
    { name: "shelf", type: Photo },
    { name: "floor", type: Photo },
  ]);
  await onTablet("ana", () => takePhoto("shelf", "first"));
  await onTablet("ben", async () => {
    await takePhoto("shelf", "second", asBen);
    await takePhoto("floor", "third", asBen);
  });
  await onTablet(
    "ana",
    async () => {
      // Ana hasn't synced since Ben took "second", so she takes away only "first".
      await removePhotos("shelf", await photosOf("shelf"));
      await takePhoto("floor", "fourth");
    },
    offline,
  );
  const read = async () => {
    const { completionTime } = await itemNamed("shelf");
    return [(await photosOf("shelf")).length, completionTime, (await photosOf("floor")).length];
  };
  await onTablet("ana", async () => {});
  // On the shelf Ben's photo is left, and the item keeps its completion time 5. On the floor
  // "third" and "fourth" have come together.
  expect(await onTablet("ana", read)).toEqual([1, 5, 2]);

  // Ben hears of "fourth" here, which is why his later entry in the history has three photos.
  await onTablet("ben", async () => {});
  await onTablet(
    "ana",
    async () => {
      await takePhoto("floor", "fifth");
      await submit();
    },
    offline,
  );
  // The list was submitted with "third", "fourth" and "fifth", so this one comes too late. The
  // item stays at three photos, and Ben's version goes into the history: "third", "fourth" and
  // "sixth".
  await onTablet("ben", () => takePhoto("floor", "sixth", asBen));
  await onTablet("ana", async () => {});
  expect(await onTablet("ana", read)).toEqual([1, 5, 3]);
  expect(await onTablet("ana", () => historyOf("floor"))).toContainEqual({
    personId: BEN,
    resultDouble: null,
    chosen: 3,
  });
});

/** What stands and what stood before, each as "person: value, choices". */
const answersTo = async (item: string) => {
  // Null counts as nothing in concat, so an item without person and value reads ":". A tick of
  // Ana's reads "Ana:1.0", since the value is a real number, and a choice without an option counts
  // as a photo.
  const read = (table: string, chosen: string, owner: string) =>
    query(
      `SELECT concat(person.firstName, ':', answer.resultDouble, (SELECT group_concat(coalesce(option.value, 'photo')) FROM ${chosen}
          LEFT JOIN ItemOption option ON option.id = ${chosen}.resultId WHERE ${owner} = answer.id AND ${chosen}.active = 1)) AS text
        FROM ${table} answer LEFT JOIN Person person ON person.id = answer.personId
        WHERE answer.itemTemplateId = ?`,
      idOf(item),
    );
  // What stands comes first, then the history, so tests can take the first element as the current
  // answer.
  const rows = [
    ...(await read("ItemResult", "ItemResultValue", "itemResultId")),
    ...(await read("ItemAudit", "ItemAuditValue", "itemAuditId")),
  ];
  return rows.map(({ text }) => text);
};
/**
 * The id is made from the value, which lets choose find the option by its name alone.
 */
const addOptions = (...names: readonly string[]) =>
  insert(
    "ItemOption",
    names.map((value) => ({ id: idOf(value), value })),
  );
const choose = (...names: readonly string[]) => ({
  resultIds: names.map((name) => toGlobalId("ItemOption", idOf(name))),
});

// Each case gives Ana's answer, Ben's own, his correction, and what answersTo then reads. In the
// first, both tick the item and Ben takes his tick back: the item is open again, and Ana's tick is
// in the history. In the third, Ben changes green to Ana's red, so nothing of hers is lost and
// there is no entry.
test.each([
  ["a tick that is taken back", "done", { resultDouble: 1 }, { resultDouble: 1 }, {}, [":", "Ana:1.0"]],
  ["a choice that is taken back", "colour", choose("red"), choose("green"), {}, [":", "Ana:red"]],
  [
    "a choice that becomes the other one",
    "colour",
    choose("red"),
    choose("green"),
    choose("red"),
    ["Ben:red"],
  ],
  [
    "a choice that was the same",
    "colour",
    choose("red"),
    choose("red"),
    choose("green"),
    ["Ben:green", "Ana:red"],
  ],
])(
  "correcting one's own answer at once spares what somebody else gave unheard: %s",
  async (_, item, others, own, corrected, expected) => {
    // With the clock stopped, the correction falls into the same second as the answer, so what Ben
    // gave first leaves no entry of its own.
    stopClock();
    const { onTablet } = await shareList([
      { name: "done", type: Checkmark },
      { name: "colour", type: MultipleChoice },
    ]);
    await onTablet("ana", async () => {
      await addOptions("red", "green");
      await onTablet.publish();
      await answer(item, others);
    });
    // Ben answers without having heard of Ana's answer. He hears of it in the next call, before he
    // corrects his own.
    await onTablet("ben", () => answer(item, own, asBen), offline);
    await onTablet("ben", async () => {});
    await onTablet("ben", () => answer(item, corrected, asBen));
    for (const name of ["ana", "ben"]) {
      await onTablet(name, async () => {});
      expect(await onTablet(name, () => answersTo(item))).toEqual(expected);
    }
  },
);

/** What somebody answers before others submit the list without it, and what the item and its history then say. */
const beforeSubmission = {
  remark: [{ resultText: "Short on halibut" }, ["Ben:"]],
  door: [{ resultDouble: 1 }, ["Ben:1.0"]],
  colour: [choose("red"), ["Ben:red"]],
  cooler: [{ resultDouble: 38 }, ["Ben:38.0"]],
  wall: [{ resultDouble: 1 }, ["Ben:1.0"]],
  "of a section": [{ resultDouble: 1 }, ["Ben:1.0"]],
  "too warm": [{ resultDouble: 55 }, [":", "Ben:55.0"]],
  "by a sensor in alert": [
    { resultDouble: 38, peripheral: { type: PeripheralType.Sensor, uuid: "zone" } },
    [":", "Ben:38.0"],
  ],
  corrected: [{ resultDouble: 0 }, ["Ben:0.0", "Ben:1.0"]],
  "taken back": [{}, [":", "Ben:1.0"]],
  "choice taken back": [{}, ["Ana:", "Ben:red"]],
  "now too warm": [{ resultDouble: 55 }, [":", "Ben:38.0", "Ben:55.0"]],
  "with a flag": [{ resultDouble: 0 }, ["Ana:", "Ben:0.0"]],
  "with points": [{ resultDouble: 1 }, ["Ana:", "Ben:1.0"]],
  "without points": [{ resultDouble: 1 }, ["Ben:1.0"]],
  "in a formula": [{ resultDouble: 3 }, ["Ana:", "Ben:3.0"]],
  "that shows another": [{ resultDouble: 0 }, ["Ana:", "Ben:0.0"]],
  "shown by another": [{ resultText: "Torn" }, [":", "Ben:"]],
} as const;

// The same steps run twice: once Ben's answers reach the server before the submission, once after
// it. What is expected is the same, so the order of the messages must not matter.
test.each([
  ["first", ["ben", "ana"]],
  ["later", ["ana", "ben"]],
])(
  "an answer from before the submission stands where that has none, unless something follows from it: it comes %s",
  async (_, order) => {
    const time = stopClock();
    // Submitting with forceComplete marks optional items without an answer as not applicable, in
    // Ana's name: "Ana:". Required ones just stay open: ":".
    const isOptional = { required: 0 };
    const flagged = { type: YesNo, itemTemplateFlagConditionSetId: idOf("flags"), ...isOptional };
    // 38 lies within the limit and 55 above it, so of two plain measurements under the same rule
    // only the one with 55 calls for an action.
    const measured = { type: Measurement, maxVal: 41 };
    const { onTablet, id } = await shareList(
      [
        { name: "remark", type: ShortEntry, ...isOptional },
        { name: "door", ...flagged },
        { name: "colour", type: MultipleChoice, ...isOptional },
        { name: "shelf", type: Photo, ...isOptional },
        { name: "cooler", ...measured },
        { name: "too warm", ...measured },
        { name: "by a sensor in alert", ...measured, sensorZoneId: idOf("zone") },
        { name: "corrected", type: YesNo },
        { name: "taken back", type: Checkmark },
        { name: "choice taken back", type: MultipleChoice, ...isOptional },
        { name: "now too warm", ...measured },
        { name: "with a flag", ...flagged },
        { name: "with points", type: YesNo, scores: { 1: 5 }, ...isOptional },
        { name: "without points", type: YesNo, scores: { 1: 0 }, ...isOptional },
        { name: "in a formula", type: Measurement, ...isOptional },
        {
          name: "formula",
          type: Formula,
          resultFormula: `{${toGlobalId("ItemTemplate", idOf("in a formula"))}} + 1`,
        },
        { name: "that shows another", type: YesNo, ...isOptional },
        {
          name: "shown by another",
          type: ShortEntry,
          shownWhen: [{ item: "that shows another", value: "0" }],
        },
        { name: "after it", type: Checkmark, ...isOptional },
        { name: "section", type: SubList, subListTemplateId: idOf("below"), ...isOptional },
      ],
      [
        { name: "of a section", type: Checkmark },
        { name: "wall", type: Checkmark, ...isOptional },
      ],
    );
    await onTablet("ana", async () => {
      await addOptions("red");
      const { AnswerNo, AnswerYes } = ItemFlagConditionType;
      await insert(
        "ItemTemplateFlagCondition",
        [AnswerNo, AnswerYes].map((condition) => ({
          id: idOf(`${condition}`),
          itemTemplateFlagConditionSetId: idOf("flags"),
          condition,
        })),
      );
      await insert("ItemFlag", [{ id: idOf("flag"), parentId: idOf("flag") }]);
      // Only the answer no raises a flag. Yes has a condition too, but no flag, so Ben's 1 for
      // "door" can stand while his 0 for "with a flag" can't.
      await insert("ItemTemplateFlagConditionHasItemFlag", [
        { itemTemplateFlagConditionId: idOf(`${AnswerNo}`), itemFlagParentId: idOf("flag") },
      ]);
      const [sensorZoneId, scenarioId] = [idOf("zone"), idOf("scenario")];
      await insert("SensorZoneInstance", [{ id: idOf("placed"), sensorZoneId }]);
      await insert("ScenarioCondition", [
        { id: idOf("condition"), scenarioId, readingType: SensorReadingTypeEnum.TEMPERATURE },
      ]);
      // This alert, which has no end, ties the reading of the sensor: 38 is within the limit, and
      // still the answer goes into the history.
      await insert("ScenarioEvent", [{ id: idOf("alert"), scenarioId, sensorZoneId }]);
      await addTemplate("repair", [{ name: "mop", type: Checkmark }]);
      const listTemplateId = toGlobalId("ListTemplate", idOf("repair"));
      await addRule(
        "warm",
        ["cooler", "too warm", "now too warm", "by a sensor in alert"],
        { listTemplateId, ruleConditions: { range1: "OUTSIDE" } },
        1,
      );
      await onTablet.publish();
    });
    // Answers that both tablets will know before they part, for the items that Ben then corrects
    // or takes back.
    await onTablet("ben", async () => {
      for (const [item, resultDouble] of Object.entries({
        corrected: 1,
        "taken back": 1,
        "now too warm": 38,
      }))
        await answer(item, { resultDouble }, asBen);
      await answer("choice taken back", choose("red"), asBen);
    });
    // A minute makes what follows a change of its own. These first answers therefore go into the
    // history, as with "corrected": 0 stands and 1 is the entry.
    await time.advance(60_000);

    await onTablet(
      "ben",
      async () => {
        for (const [item, [given]] of Object.entries(beforeSubmission)) await answer(item, given, asBen);
        await takePhoto("shelf", "full", asBen);
      },
      offline,
    );
    // Ben's answers are a second older than the submission, and "after it" is a second younger.
    // Only the time tells them apart, since Ben is offline for both.
    await time.advance(1000);
    const listInstanceId = toGlobalId("ListInstance", id);
    await onTablet("ana", () => submitListItems({ listInstanceId, forceComplete: true }, context), offline);
    await time.advance(1000);
    await onTablet("ben", () => answer("after it", { resultDouble: 1 }, asBen), offline);

    const news: string[] = [];
    // Two rounds: in the first each tablet sends what it did offline, in the second both hear the
    // outcome. The new list makes sure that there is a message whose answer can bring news.
    for (const name of [...order, ...order])
      await onTablet(name, async (device) => {
        await createList(idOf("repair"));
        await device.run(syncUpWorker);
        news.push(...device.state.toaster.toastList.map(({ content }) => String(content)));
      });
    // The nine are "too warm", "by a sensor in alert", "now too warm", "with a flag", "with
    // points", "in a formula", "that shows another", "shown by another" and "after it". Answers
    // that were only taken back are not counted.
    expect(news).toEqual([expect.stringMatching(/^Ben: 9 answers to "above" came after/)]);
    for (const name of ["ana", "ben"])
      await onTablet(
        name,
        async () => {
          for (const [item, [, expected]] of Object.entries(beforeSubmission))
            expect([item, await answersTo(item)]).toEqual([item, expected]);
          // Ana's submission had marked the section as not applicable. Ben had answered both of
          // its items before that, so it counts as his.
          expect(await itemNamed("section")).toMatchObject({ isMarkedNA: 0, personId: BEN });
          expect(await answersTo("shelf")).toEqual(["Ben:photo"]);
          expect(await answersTo("after it")).toEqual(["Ana:", "Ben:1.0"]);
          // The four open items are "too warm", "by a sensor in alert", "now too warm" and "taken
          // back". "shown by another" reads ":" too, but it is hidden, since the item that would
          // show it has no answer.
          expect(await list(id)).toMatchObject({
            incompleteCount: 4,
            onTimeCount: 14,
            unsweptCount: 0,
            score: null,
          });
        },
        offline,
      );
  },
);

test("what was taken back before a submission, or was there only after it, doesn't come into the list", async () => {
  const time = stopClock();
  const isOptional = { required: 0 };
  const { onTablet, id } = await shareList(
    [
      { name: "fridge", type: Checkmark, ...isOptional },
      { name: "section", type: SubList, subListTemplateId: idOf("below"), ...isOptional },
    ],
    [
      { name: "door", type: Checkmark },
      { name: "wall", type: Checkmark },
    ],
  );
  const submit = () =>
    submitListItems({ listInstanceId: toGlobalId("ListInstance", id), forceComplete: true }, context);
  await onTablet("ana", () => answer("fridge", { resultDouble: 1 }, context));
  await onTablet("ben", () => answer("door", { resultDouble: 1 }, asBen));
  await time.advance(60_000);
  // Ana takes her tick back a minute before she submits. The server still has the tick, which is
  // older than the submission, but must not put it in place of the empty answer.
  await onTablet("ana", () => answer("fridge", {}, context), offline);
  await time.advance(60_000);
  await onTablet("ana", submit, offline);
  await time.advance(60_000);
  // Of the section, "door" was ticked before Ana's submission and "wall" a minute after it. It was
  // not complete when she submitted, so it stays not applicable, and Ben's later submission
  // changes nothing about that.
  await onTablet(
    "ben",
    async () => {
      await answer("wall", { resultDouble: 1 }, asBen);
      await submit();
    },
    offline,
  );
  for (const name of ["ana", "ben", "ana"]) await onTablet(name, ({ run }) => run(syncUpWorker));
  for (const name of ["ana", "ben"])
    await onTablet(
      name,
      async () => {
        expect(await answersTo("fridge")).toEqual(["Ana:", "Ana:1.0"]);
        expect(await itemNamed("section")).toMatchObject({ isMarkedNA: 1 });
      },
      offline,
    );
});

/** Rows as the live line brings them. */
const readLive = (server: RunningServer, table: string, column: string, value: string) => {
  const rows = server.database().query(`SELECT * FROM ${table} WHERE ${column} = ?`, value);
  return { table, keys: Object.keys(rows[0] ?? {}), rows: rows.map(Object.values) };
};

test.each([
  ["still has to send", false],
  ["has sent", true],
])("a tablet doesn't mix an answer that it %s with what others have chosen", async (_, isSent) => {
  const { onTablet } = await shareList([{ name: "colour", type: MultipleChoice }]);
  await onTablet("ana", async () => {
    await addOptions("red", "green");
    await onTablet.publish();
  });
  await onTablet("ben", async () => {});
  await onTablet("ana", () => answer("colour", choose("red")));
  // Read while Ana's choice still stands on the server. Once Ben's answer has been sent, this
  // message is out of date.
  const chosen = readLive(onTablet.server, "ItemResultValue", "resultId", idOf("red"));
  await onTablet(
    "ben",
    async (device) => {
      await answer("colour", choose("green"), asBen);
      if (isSent) {
        await device.run(syncUpWorker);
        // The live line was slower.
        await writeLiveUpdates(device.write, [chosen], 0);
      } else await device.run(syncDown);
      // Mixed, the item would read "Ben:green" with red beside it, an answer that nobody gave.
      expect(await answersTo("colour")).toEqual(["Ben:green"]);
    },
    offline,
  );
  await onTablet("ben", async () => {});
  // Once both answers have met on the server, Ana's choice is kept in the history.
  expect(await onTablet("ben", () => answersTo("colour"))).toEqual(["Ben:green", "Ana:red"]);
});

test("answers that come too late for a list each stand in the history as they were given", async () => {
  const time = stopClock();
  const { onTablet, submit } = await shareList([{ name: "colour", type: MultipleChoice }]);
  await onTablet("ana", async () => {
    await addOptions("red", "green", "blue");
    await onTablet.publish();
  });
  await onTablet("ben", async () => {});
  await onTablet(
    "ben",
    async (device) => {
      await answer("colour", choose("red"), asBen);
      await device.run(syncUpWorker);
    },
    offline,
  );
  // Ana has to hear of red before she submits, or the list would go on record without it.
  await onTablet("ana", async () => {});
  await onTablet("ana", submit);
  // Only the row of the answer, so Ben's tablet learns that the item was submitted and nothing
  // more.
  const submitted = readLive(onTablet.server, "ItemResult", "itemTemplateId", idOf("colour"));
  await onTablet(
    "ben",
    async (device) => {
      await writeLiveUpdates(device.write, [submitted], 0);
      for (const colour of ["green", "blue"]) {
        // With a minute between them, and each sent by itself, green and blue are two late
        // answers. Neither may replace the other or be joined with it.
        await time.advance(60_000);
        await answer("colour", choose(colour), asBen);
        await device.run(syncUpWorker);
      }
    },
    offline,
  );
  await onTablet("ben", async () => {});
  const answers = await onTablet("ben", () => answersTo("colour"));
  // The tablet has heard that the item was submitted, so it has put some of them into the history itself, too.
  expect([answers[0], new Set(answers)]).toEqual(["Ben:red", new Set(["Ben:red", "Ben:green", "Ben:blue"])]);
});

test("a photo item is open again once the last photo is taken away, whoever has taken it", async () => {
  const { onTablet } = await shareList([
    { name: "shelf", type: Photo },
    { name: "floor", type: Photo },
  ]);
  const open = [":", "Ana:photo,photo"];
  // Gives the floor's photos before the tablet has heard of the other's, so the result holds just
  // the one taken here.
  const takeBoth = (name: string, by: typeof context) => async () => {
    await takePhoto("shelf", `shelf of ${name}`, by);
    await takePhoto("floor", `floor of ${name}`, by);
    return photosOf("floor");
  };
  const ofAna = await onTablet("ana", takeBoth("ana", context), offline);
  const ofBen = await onTablet("ben", takeBoth("ben", asBen));
  for (const name of ["ana", "ben"]) await onTablet(name, async () => {});
  // Each takes away only the photo of the other, and Ana does so offline. Neither tablet sees an
  // empty item by itself; only both removals together leave none.
  await onTablet("ana", () => removePhotos("floor", ofBen), offline);
  await onTablet("ben", async () => {
    await removePhotos("floor", ofAna, asBen);
    // On the shelf Ben takes both photos away at once with an empty answer. The outcome has to be
    // the same as on the floor.
    await answer("shelf", {}, asBen);
  });
  for (const name of ["ana", "ben"]) {
    await onTablet(name, async () => {});
    expect(await onTablet(name, async () => [await answersTo("shelf"), await answersTo("floor")])).toEqual([
      open,
      open,
    ]);
  }
});

test("a photo that is added to an answer says nothing about an earlier one", async () => {
  const { onTablet, submit } = await shareList([{ name: "soup", type: Measurement, allowGalleryImage: 1 }]);
  await onTablet("ana", () => answer("soup", { resultDouble: 63 }));
  await onTablet("ben", async () => {});
  // Ben has heard of 63 and replaces it knowingly, which makes the single entry that the end of
  // the test expects.
  await onTablet("ben", () => answer("soup", { resultDouble: 38 }, asBen));
  await onTablet("ana", async () => {});
  const addPhoto = (name: string) =>
    onTablet("ana", async (device) => {
      // Sends a photo and no value. It must neither count as Ana's 63 coming back nor, after the
      // submission, be reported as an answer that came too late.
      await takePhoto("soup", name);
      await device.run(syncUpWorker);
      expect(device.state.toaster.toastList).toEqual([]);
    });
  await addPhoto("in the open list");
  await onTablet("ben", submit);
  await addPhoto("after the submission");
  const entry = { personId: ANA, resultDouble: 63, chosen: 0 };
  expect(await onTablet("ana", () => historyOf("soup"))).toEqual([entry]);
});

/**
 * Picks from the tablet's marks for changed rows those of answers and those of one option's
 * choices. Marks that it leaves out stay for the next sync, so a test can stop between an answer
 * and its choices.
 */
const READ_FIRST_MARKS = `SELECT * FROM DirtyEvent WHERE tableName = 'ItemResult'
  OR itemId IN (SELECT id FROM ItemResultValue WHERE resultId = ?)`;
/** Sends answers, and at most one of their choices. The others, and all photos, go with the next message. */
const sendAnswersFirst = async (write: Connection, choice = "") =>
  syncUp(write, await write.runQuery<Mark>(READ_FIRST_MARKS, [idOf(choice)]));

test("what was submitted stays, also when somebody else had begun to take it away", async () => {
  const time = stopClock();
  const { onTablet, submit } = await shareList([
    { name: "colour", type: MultipleChoice },
    { name: "shelf", type: Photo },
  ]);
  await onTablet("ana", async () => {
    await addOptions("red");
    await onTablet.publish();
    await answer("colour", choose("red"));
    await takePhoto("shelf", "full");
  });
  await onTablet("ben", async () => {});
  await time.advance(1000);
  await onTablet(
    "ben",
    async ({ write }) => {
      // The server hears that both items are empty, but not yet that their choice and photo are
      // taken away.
      for (const item of ["colour", "shelf"]) await answer(item, {}, asBen);
      await sendAnswersFirst(write);
    },
    offline,
  );
  await onTablet("ana", submit);
  // The removals arrive only now, after the submission, and must not empty what is on record.
  await onTablet("ben", async () => {});
  const read = async () => [(await answersTo("colour"))[0], (await answersTo("shelf"))[0]];
  expect(await onTablet("ben", read)).toEqual(["Ana:red", "Ana:photo"]);
});

test("choices that come in a message after their answer are known with it, and not before: none comes back", async () => {
  const { onTablet } = await shareList([
    { name: "menu", type: MultipleChoice },
    { name: "buffet", type: MultipleChoice },
  ]);
  await onTablet("ana", async () => {
    await addOptions("desserts", "fish", "ribs");
    await onTablet.publish();
    await answer("menu", choose("fish", "desserts"));
  });
  await onTablet("ben", async () => {});
  await onTablet(
    "ana",
    async ({ write }) => {
      // "desserts" stays chosen and "fish" gives way to "ribs". The server gets the answers now
      // and the choices only with Ana's next sync.
      for (const item of ["menu", "buffet"]) await answer(item, choose("ribs", "desserts"));
      await sendAnswersFirst(write);
    },
    offline,
  );
  // Ben syncs first, so he hears of the answers while their choices are still missing. Ana's turn
  // then sends the choices.
  for (const name of ["ben", "ana"]) await onTablet(name, async () => {});
  await onTablet("ana", () => answer("buffet", {}));
  for (const item of ["buffet", "menu"]) {
    // Ben chooses ribs alone. "desserts", which came after its answer, must not turn up beside it.
    await onTablet("ben", () => answer(item, choose("ribs"), asBen));
    expect((await onTablet("ben", () => answersTo(item)))[0]).toBe("Ben:ribs");
  }
});

test("a photo that was left out while the answer there was on its way comes with it, also when that is sent twice", async () => {
  const { onTablet } = await shareList([{ name: "shelf", type: Photo }]);
  await onTablet("ben", async () => {});
  await onTablet("ana", () => takePhoto("shelf", "first"));
  // Holds the answer without the photo, which is a row of another table.
  const answered = readLive(onTablet.server, "ItemResult", "itemTemplateId", idOf("shelf"));
  await onTablet("ben", async (device) => {
    // The live line has brought the answer, and lost its photo.
    await writeLiveUpdates(device.write, [answered], 0);
    await takePhoto("shelf", "second", asBen);
    // The server takes the message, but its answer gets lost once, so the tablet has to send the
    // same rows again. The second time must not cost Ana's photo either.
    onTablet.server.faults.add({ kind: "loseAnswer", path: "/api/syncUp", times: 1 });
    await device.run(syncUpWorker);
    await device.run(syncDown);
  });
  await onTablet("ben", async () => {});
  expect(await onTablet("ben", () => photosOf("shelf"))).toHaveLength(2);
});

test("choices that come in a message after their answer stand in the history with it, and not beside that of another", async () => {
  const time = stopClock();
  const { onTablet } = await shareList([
    { name: "menu", type: MultipleChoice },
    { name: "buffet", type: MultipleChoice },
  ]);
  await onTablet("ana", async () => {
    await addOptions("fish", "ribs");
    await onTablet.publish();
  });
  await onTablet("ben", async () => {});
  await onTablet(
    "ana",
    async ({ write }) => {
      await answer("menu", choose("ribs"));
      await answer("buffet", choose("fish", "ribs"));
      // Of the buffet only "fish" goes along. "ribs" follows with Ana's next sync, as does the
      // only choice of the menu.
      await sendAnswersFirst(write, "fish");
    },
    offline,
  );
  // In the same second as Ana.
  await onTablet("ben", () => answer("menu", { isMarkedNA: true }, asBen));
  await time.advance(60_000);
  await onTablet("ben", () => answer("buffet", choose("ribs"), asBen));
  for (const name of ["ana", "ben"]) await onTablet(name, async () => {});
  const read = async () => [await answersTo("menu"), await answersTo("buffet")];
  // The second entry is what Ben's tablet knew when he changed the answer.
  expect(await onTablet("ben", read)).toEqual([
    ["Ben:", "Ana:ribs"],
    ["Ben:ribs", "Ana:fish", "Ana:fish,ribs"],
  ]);
});

test("a photo that was on its way while others submitted the list stands in the history, and its person is told", async () => {
  const { onTablet, submit } = await shareList([{ name: "shelf", type: Photo }]);
  await onTablet("ben", async () => {});
  await onTablet(
    "ana",
    async ({ write }) => {
      await takePhoto("shelf", "first");
      // The answer is on the server, the photo still on the tablet.
      await sendAnswersFirst(write);
    },
    offline,
  );
  await onTablet("ben", () => takePhoto("shelf", "second", asBen));
  // The submission holds Ben's photo only, since the server doesn't have Ana's yet.
  await onTablet("ben", submit);
  const news = await onTablet("ana", async (device) => {
    await device.run(syncUpWorker);
    return device.state.toaster.toastList.length;
  });
  // The late photo is reported once to Ana, who took it.
  expect(news).toBe(1);
  await onTablet("ben", async () => {});
  expect(await onTablet("ben", () => answersTo("shelf"))).toEqual(["Ben:photo", "Ana:photo"]);
});

test("an answer keeps its choices in a submitted list, though the tablet has only heard that others took them away", async () => {
  const { onTablet, submit } = await shareList([{ name: "colour", type: MultipleChoice }]);
  await onTablet("ana", async () => {
    await addOptions("red");
    await onTablet.publish();
  });
  await onTablet("ben", async () => {});
  await onTablet("ana", () => answer("colour", choose("red")));
  await onTablet("ben", () => answer("colour", { isMarkedNA: true }, asBen));
  // Read after Ben's answer, so the row says that red is no longer chosen.
  const removed = readLive(onTablet.server, "ItemResultValue", "resultId", idOf("red"));
  await onTablet("ana", async ({ write }) => {
    // The application has ended before it wrote the answer of the others.
    await writeLiveUpdates(write, [removed], 0);
    // Ana's tablet still shows her own answer, but has been told that its choice is gone. She
    // submits what she gave, so red has to be on record with it, and Ben's answer goes into the
    // history.
    await submit();
  });
  await onTablet("ben", async () => {});
  expect(await onTablet("ben", () => answersTo("colour"))).toEqual(["Ana:red", "Ben:"]);
});
