/*
 * Checks who sees which notes, what each filter leaves of them, their order, and that a lookup by
 * id follows the same visibility. Each query runs as one of three people or as nobody, over the
 * same four notes.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { locationWith } from "../../testing/locationWith.node";

/**
 * The ids need 32 characters, because a mention in a text is recognised by the "]" right after
 * that many.
 */
const [ANA, BEN, CEM] = ["a", "b", "c"].map((letter) => letter.repeat(32)) as [string, string, string];
const DAY = 86_400;

/**
 * The body of "tap" has "%" and "_" to show that a search takes them literally. The comment on
 * "hood" holds quotes, a real mention and "@[soon]", which is none.
 */
const { query } = locationWith({
  Person: [
    { id: ANA, firstName: "Ana", lastName: "Costa" },
    { id: BEN, firstName: "Ben", lastName: null },
    { id: CEM, firstName: "Cem", lastName: "Aydin" },
  ],
  Group: [{ id: "chefs", logbookAccess: 1 }, { id: "bar" }],
  PersonHasGroup: [
    { personId: ANA, groupId: "chefs" },
    { personId: BEN, groupId: "bar" },
    // Cem was a chef.
    { personId: CEM, groupId: "chefs", active: 0 },
  ],
  Note: [
    { id: "fryer", body: "The fryer leaks", authorId: ANA, flagged: 1, createTime: DAY },
    { id: "tap", body: "100% open_tap", authorId: BEN, flagged: 0, createTime: 2 * DAY },
    { id: "hood", body: "Hood is clean", authorId: CEM, createTime: 3 * DAY, visibleInLogbook: 0 },
    { id: "old", body: "Gone", authorId: ANA, active: 0 },
  ],
  NoteAction: [{ id: "friday", noteId: "hood", body: `"Again" on friday, @[${BEN}] @[soon]` }],
  NoteReader: [{ noteId: "tap", readerId: ANA }],
});

// Ana sees all active notes through her role's logbookAccess, while Ben and Cem see just their
// own. Her "fryer" turns up for both values of isRead because it is hers. "ben" finds "tap" by its
// author and "hood" by the mention in its comment.
test.each<[string | null, string, readonly string[]]>([
  [ANA, "", ["fryer", "hood", "tap"]],
  [BEN, "", ["tap"]],
  [CEM, "", ["hood"]],
  [null, "", []],
  [BEN, "isRead: false", ["tap"]],
  [ANA, "isRead: false", ["fryer", "hood"]],
  [ANA, "isRead: true", ["fryer", "tap"]],
  [ANA, "flagType: FLAGGED", ["fryer"]],
  [ANA, "flagType: RESOLVED", ["tap"]],
  [ANA, "flagType: NONE", ["fryer", "hood", "tap"]],
  [ANA, `createAfterTimestamp: ${2 * DAY}, createBeforeTimestamp: ${2 * DAY}`, ["tap"]],
  [ANA, "isVisibleInLogbook: true", ["fryer", "tap"]],
  [ANA, "isVisibleInLogbook: false", ["fryer", "hood", "tap"]],
  [ANA, 'searchString: "FRIDAY"', ["hood"]],
  [ANA, 'searchString: "ana cos"', ["fryer"]],
  [ANA, 'searchString: "ben"', ["hood", "tap"]],
  [ANA, 'searchString: "0% open_"', ["tap"]],
  [ANA, 'searchString: "%"', ["tap"]],
  // Ben's id has it, which nobody sees.
  [ANA, 'searchString: "bb"', []],
  [ANA, 'searchString: "on friday, @Ben @[so"', ["hood"]],
])("%s sees with the filter { %s } the notes %o", async (person, filter, expected) => {
  const { notes } = await query(`{ notes(filter: { ${filter} }) { id } }`, person);
  const ids = (notes as { id: string }[]).map(({ id }) => id);
  // Both sides are sorted, as encoded ids needn't sort like the plain ones. The order is tested on
  // its own below.
  expect(ids.toSorted()).toEqual(expected.map((id) => toGlobalId("Note", id)).toSorted());
});

test("the newest notes come first", async () => {
  expect(await query("{ notes(first: 2) { body } }", ANA)).toEqual({
    notes: [{ body: "Hood is clean" }, { body: "100% open_tap" }],
  });
});

// Cem finds "hood" as its author although he is no longer a chef, and the comment is visible
// exactly when its note is.
test.each([
  [ANA, true],
  [BEN, false],
  [CEM, true],
  [null, false],
])("%s finds a note and its comments by their ids: %s", async (person, isThere) => {
  for (const id of [toGlobalId("Note", "hood"), toGlobalId("NoteAction", "friday")])
    expect(await query(`{ node(id: "${id}") { id } }`, person)).toEqual({ node: isThere ? { id } : null });
});
