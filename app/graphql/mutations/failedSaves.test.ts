/*
 * Runs mutations that take a picture twice, first while the database refuses rows in File and then
 * without that hindrance. After the failure both captured files must still be readable and File
 * must be empty; after the second try the picture has left its captured place. The rows are set up
 * once and shared by all cases, so each case has to undo its trigger and empty File itself.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { recentEntries } from "../../core/logging";
import { connectStore } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { files } from "../../platform/files";
import { locationWith } from "../../testing/locationWith.node";

const ANA = "a".repeat(32);
const ROW = "1".repeat(32);
const idOf = (type: string) => toGlobalId(type, ROW);

const { mutate, rows } = locationWith({
  Person: [{ id: ANA }, { id: ROW }],
  Note: [{ id: ROW, authorId: ANA }],
  ClockPunch: [{ id: ROW, personId: ANA }],
  ShiftActivity: [{ id: ROW, clockPunchId: ROW }],
  InformationSubcategory: [{ id: ROW }],
});
beforeAll(() => connectStore({ getState: () => ({}), dispatch: () => {}, onAction: () => () => {} }));
afterAll(() => vi.restoreAllMocks());

const PICTURE = "captured/picture.jpg";
const SMALL = "captured/small.jpg";
const attachment = { attachmentPath: `file://${PICTURE}`, thumbnailPath: SMALL };
const photo = { photoPath: PICTURE, thumbnailPath: SMALL };
const profilePic = { profilePic: PICTURE, profilePicThumbnail: SMALL };
const newPerson = { firstName: "Ben", lastName: "Hall", pin: "4711", roleIds: [] };

test.each<[mutation: string, input: Record<string, unknown>]>([
  ["createNote", attachment],
  ["addActionToNote", { noteId: idOf("Note"), ...attachment }],
  ["clockIn", { personId: idOf("Person"), clockInTimestamp: 1, ...photo }],
  ["clockOut", { id: idOf("ClockPunch"), clockOutTimestamp: 2, ...photo }],
  ["createShiftActivity", { clockPunchId: idOf("ClockPunch"), type: "BREAK", startTimestamp: 1, ...photo }],
  ["updateShiftActivity", { id: idOf("ShiftActivity"), endTimestamp: 2, ...photo }],
  ["createPerson", { ...newPerson, ...profilePic }],
  ["updatePerson", { id: idOf("Person"), ...profilePic }],
  [
    "createInformationFile",
    { subcategoryId: idOf("InformationSubcategory"), local: PICTURE, fileExtension: "jpg" },
  ],
])("after %s could not save, the picture lies where the next try finds it", async (mutation, input) => {
  vi.spyOn(console, "error").mockReturnValue();
  await files.write(PICTURE, "picture");
  await files.write(SMALL, "small");
  const save = () => mutate(`${mutation} { clientMutationId }`, input, ANA);
  // RAISE(ABORT) fails the insert with the given text, which comes out as the message of the
  // rejected mutation below.
  await dbManager.runWriteQuery(
    "CREATE TRIGGER full BEFORE INSERT ON File BEGIN SELECT RAISE(ABORT, 'disk full'); END",
  );
  await expect(save()).rejects.toThrow("disk full");
  expect(recentEntries().map(({ signature }) => signature)).toContain("WRITE_QUERY_ERROR");
  // Must go before the second try, and before the next case creates a trigger of the same name.
  await dbManager.runWriteQuery("DROP TRIGGER full");
  expect([await files.readText(PICTURE), await files.readText(SMALL)]).toEqual(["picture", "small"]);
  expect(await rows("SELECT id FROM File")).toEqual([]);

  await save();
  expect(await files.exists(PICTURE)).toBe(false);
  // The next case expects an empty table after its own failed save.
  await dbManager.runWriteQuery("DELETE FROM File");
});
