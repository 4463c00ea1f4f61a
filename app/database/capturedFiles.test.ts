/*
 * Runs saveFile() of the File repository against an empty database and checks both sides of a
 * capture: where the picture ends up and what the database holds. The open location is shared
 * state that moveFile() reads, so it is set before each test and cleared afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setContextInfo } from "../core/context";
import { files } from "../platform/files";
import { emptyDatabase } from "../testing/database.node";
import { getFullPath } from "./paths";

const LOCATION = "e".repeat(32);
const database = emptyDatabase();

beforeEach(async () => {
  setContextInfo({ locationId: LOCATION });
});
afterEach(async () => {
  setContextInfo({ locationId: null });
});

test("a captured file moves into the location's folder and gets its row, with a mark", async () => {
  await files.write("camera/1.jpg", "picture");
  const repository = database.connection.getRepository("File");
  const { id, local } = await repository.saveFile({ local: "file://camera/1.jpg", fileExtension: "jpg" });
  await repository.save();
  expect(local).toBe(`${id}.jpg`);
  expect(await files.exists("camera/1.jpg")).toBe(false);
  expect(await files.readText(getFullPath(`${id}.jpg`, LOCATION))).toBe("picture");
  expect(await repository.findOne()).toMatchObject({ id, local, uploaded: 0, active: 1 });
  expect(await repository.findByFileName(local)).toMatchObject({ id });
  expect(await repository.findByFileName("")).toBeNull();
  // File has the single key `id`, so the mark's itemId is that id without a ":".
  expect(await database.connection.runQuery("SELECT tableName, itemId FROM DirtyEvent")).toEqual([
    { tableName: "File", itemId: id },
  ]);
});

test("a file that cannot be moved leaves no row", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const repository = database.connection.getRepository("File");
  await expect(repository.saveFile({ local: "camera/none.jpg", fileExtension: "jpg" })).rejects.toThrow();
  // A query left here would let a later save() store a row without its picture.
  expect(repository.getQueries()).toEqual([]);
});
