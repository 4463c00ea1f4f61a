/*
 * Runs the note mutations against one seeded location and checks three things: the answer, the
 * stored rows and the tables named by `marks`. The database is not reset between tests, so later
 * cases build on what earlier ones wrote, and their order matters. Ana writes the seeded notes,
 * Ben reads them through his group, and Cem has neither a `Person` row nor a group.
 */
import { beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { getFullPath } from "../../database/paths";
import { files } from "../../platform/files";
import { LOCATION_ID } from "../../testing/location.node";
import { locationWith } from "../../testing/locationWith.node";

const ANA = "a".repeat(32);
const BEN = "b".repeat(32);
const CEM = "c".repeat(32);
const NOTE = "1".repeat(32);
const noteId = toGlobalId("Note", NOTE);

/**
 * The last two notes hang on an item of a deleted list and differ in `visibleInLogbook`: 0 leaves
 * "only on list" without a place where it could be read, which decides whether late changes are
 * refused.
 */
const { mutate, query, rows, marks } = locationWith({
  Person: [
    { id: ANA, firstName: "Ana", lastName: "Costa" },
    { id: BEN, firstName: "Ben", lastName: "Hall" },
  ],
  Group: [{ id: "chefs", logbookAccess: 1 }],
  PersonHasGroup: [{ personId: BEN, groupId: "chefs" }],
  ListInstance: [{ id: "deleted", serverDeleted: 1 }],
  ItemResult: [{ id: "item", listInstanceId: "deleted" }],
  WorkOrderInstance: [{ id: "repair" }, { id: "deleted repair", active: 0 }],
  Note: [
    { id: NOTE, body: "The fryer leaks", authorId: ANA, flagged: 1 },
    { id: "removed", body: "Never mind", authorId: ANA, active: 0 },
    { id: "on list", body: "Too warm", authorId: ANA, linkId: "item" },
    { id: "only on list", body: "Too cold", authorId: ANA, linkId: "item", visibleInLogbook: 0 },
  ],
});

// Written anew before each test, so none depends on what an earlier one did with the captures.
beforeEach(async () => {
  await files.write("captured/leak.jpeg", "picture");
  await files.write("captured/leak-small.jpg", "small");
});

const media = {
  attachmentPath: "file://captured/leak.jpeg",
  thumbnailPath: "captured/leak-small.jpg",
  fileExtension: "jpeg",
};
const ATTACHMENT = "attachment { id fileURI fileExtension thumbnail { id fileURI fileExtension } }";

test("a note with a photo is written at once, and read back the same", async () => {
  const selection = `id body flagType linkId createTimestamp updateTimestamp isActive author { id firstName lastName }
    itemResult { id } noteReaders { id } noteActions { id } ${ATTACHMENT}`;
  const linkId = toGlobalId("WorkOrderInstanceProperty", "2".repeat(32));
  const input = { ...media, body: "Call the plumber", flagType: "FLAGGED", linkId, linkType: 2 };
  const { note } = await mutate(`createNote { note { ${selection} } }`, input, ANA);
  expect(await marks()).toEqual(["Note", "File", "File"]);
  expect(note).toMatchObject({
    flagType: "FLAGGED",
    author: { firstName: "Ana", lastName: "Costa" },
    // This device has no row for the link, but screens find the item by its id.
    itemResult: { id: toGlobalId("ItemResult", "2".repeat(32)) },
    attachment: { fileExtension: "jpg", thumbnail: { fileExtension: "jpg" } },
  });
  // Capitals in the search must still find "Call the plumber".
  const { notes } = await query(`{ notes(filter: { searchString: "PLUMBER" }) { ${selection} } }`, ANA);
  expect(notes).toEqual([{ ...(note as object), itemResult: null }]);

  // Sorting by `isThumb` downwards puts the thumbnail first, as the destructuring expects.
  const [thumbnail, photo] = await rows("SELECT * FROM File ORDER BY isThumb DESC");
  expect(photo).toMatchObject({
    thumbId: thumbnail?.id,
    locationId: LOCATION_ID,
    personId: ANA,
    uploaded: 0,
  });
  expect(await files.readText(getFullPath(`${String(photo?.id)}.jpg`, LOCATION_ID))).toBe("picture");
  expect(await rows("SELECT visibleInLogbook, linkType FROM Note WHERE body = ?", input.body)).toEqual([
    { visibleInLogbook: 1, linkType: 2 },
  ]);
});

// Each row gives the flag of the comment, the flag the note then has, and the tables written. The
// rows run in order on the same note, which starts flagged: NONE keeps it so, RESOLVED resolves
// it, the next NONE therefore finds RESOLVED, and FLAGGED flags it again. Only a change of flag
// writes `Note`.
test.each([
  ["NONE", "FLAGGED", ["NoteAction"]],
  ["RESOLVED", "RESOLVED", ["NoteAction", "Note"]],
  ["NONE", "RESOLVED", ["NoteAction"]],
  ["FLAGGED", "FLAGGED", ["NoteAction", "Note"]],
])("a comment that says %s leaves the note %s", async (flagType, expected, changed) => {
  const selection = `noteAction { body flagType author { id } note { id flagType } ${ATTACHMENT} }`;
  const { noteAction } = await mutate(
    `addActionToNote { ${selection} }`,
    { noteId, flagType, body: "Ok" },
    BEN,
  );
  expect(noteAction).toEqual({
    body: "Ok",
    flagType,
    author: { id: toGlobalId("Person", BEN) },
    note: { id: noteId, flagType: expected },
    attachment: null,
  });
  expect(await marks()).toEqual(changed);
  // Reads the flag from the database too, since the mutation's answer alone would not prove it was
  // stored.
  expect(await query(`{ node(id: "${noteId}") { ... on Note { flagType } } }`, BEN)).toEqual({
    node: { flagType: expected },
  });
});

test.each([
  ["on list", null],
  ["only on list", "LIST_GONE"],
  ["removed", "NOTE_GONE"],
])(
  "what comes late to the note %s stands where somebody reads it, or is refused: %s",
  async (id, refusal) => {
    const changes = [
      [
        "addActionToNote { noteAction { id } }",
        { noteId: toGlobalId("Note", id), flagType: "NONE", body: "Ok" },
      ],
      ["updateNote { note { id } }", { id: toGlobalId("Note", id), body: "Better now" }],
    ] as const;
    for (const [mutation, input] of changes) {
      const written = mutate(mutation, input, ANA);
      if (refusal) await expect(written).rejects.toThrow(refusal);
      else await written;
    }
    expect(await marks()).toEqual(refusal ? [] : ["NoteAction", "Note"]);
    if (refusal) return;
    // Searching for "better" finds the note only by its new text, so this also proves that the
    // edit was stored.
    const text = `{ notes(filter: { searchString: "better" }) { noteActions { body } } }`;
    expect(await query(text, BEN)).toEqual({ notes: [{ noteActions: [{ body: "Ok" }] }] });
  },
);

test("a post needs a work order that is there", async () => {
  const orderId = (id: string) => toGlobalId("WorkOrderInstance", id);
  const write = (id: string) =>
    mutate("createNote { note { id } }", { body: "It hums", linkId: orderId(id), linkType: 3 }, ANA);
  await expect(write("deleted repair")).rejects.toThrow("WORK_ORDER_GONE");
  expect(await marks()).toEqual([]);
  await write("repair");
  expect(await marks()).toEqual(["Note"]);
  const [post] = await rows("SELECT id FROM Note WHERE body = 'It hums'");
  // Cem may comment here on a work order's post, although the same mutation refuses him on the
  // seeded logbook note below.
  await mutate(
    "addActionToNote { noteAction { id } }",
    { noteId: toGlobalId("Note", String(post?.id)) },
    CEM,
  );
  expect(await marks()).toEqual(["NoteAction"]);
  const posts = `{ workOrderInstances(filter: { instanceIds: ["${orderId("repair")}"] }) { notes { body } } }`;
  expect(await query(posts, BEN)).toEqual({ workOrderInstances: [{ notes: [{ body: "It hums" }] }] });
});

test("who reads a note twice leaves one receipt", async () => {
  const selection = "{ id createTimestamp updateTimestamp reader { id firstName } note { id } }";
  const first = await mutate(`markNoteReadByPerson { noteReader ${selection} }`, { noteId }, BEN);
  // The second reading goes through the mutation for several notes, which must return the first
  // receipt with its timestamps unchanged and write no row.
  const again = await mutate(
    `markNotesReadByPerson { noteReaders ${selection} }`,
    { noteIds: [noteId] },
    BEN,
  );
  expect(again).toEqual({ noteReaders: [first.noteReader] });
  expect(await marks()).toEqual(["NoteReader"]);
  expect(await mutate(`markNotesReadByPerson { noteReaders ${selection} }`, { noteIds: [] }, BEN)).toEqual({
    noteReaders: [],
  });
});

test("editing a note changes its text and nothing else", async () => {
  // The whole row is kept for comparison, so a change to any column other than `body` fails the
  // test.
  const [before] = await rows("SELECT * FROM Note WHERE id = ?", NOTE);
  const input = { id: noteId, body: "The left fryer leaks" };
  expect(await mutate("updateNote { note { id body } }", input, ANA)).toEqual({ note: input });
  expect(await rows("SELECT * FROM Note WHERE id = ?", NOTE)).toEqual([{ ...before, body: input.body }]);
});

// Ben could comment on this note above, yet may not edit it, because that is left to the author.
// The case with `media` names a note that does not exist, so its pictures must not be taken.
test.each([
  ["createNote { note { id } }", { body: "x" }, null, "Nobody is signed in"],
  ["createNote { note { id } }", { body: "x", linkId: "somewhere" }, ANA, "hangs on something unknown"],
  ["updateNote { note { id } }", { id: toGlobalId("Person", ANA), body: "x" }, ANA, "is no id of a Note"],
  ["updateNote { note { id } }", { id: noteId, body: "x" }, BEN, "Only its author"],
  [
    "addActionToNote { noteAction { id } }",
    { noteId: toGlobalId("Note", ANA), ...media },
    ANA,
    "no such note",
  ],
  ["addActionToNote { noteAction { id } }", { noteId, flagType: "RESOLVED" }, CEM, "Only its readers"],
  ["markNoteReadByPerson { noteReader { id } }", { noteId }, null, "Nobody is signed in"],
])("%s with %o is refused and changes nothing", async (mutation, input, person, message) => {
  // Empties the marks first, because the editing test before this leaves its own `Note` mark
  // unread.
  await marks();
  await expect(mutate(mutation, input, person)).rejects.toThrow(message);
  expect(await marks()).toEqual([]);
  expect(await files.exists("captured/leak.jpeg")).toBe(true);
});
