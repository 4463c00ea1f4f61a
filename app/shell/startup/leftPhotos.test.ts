/*
 * Plays three starts in a row to show when a captured photo is deleted.
 */
import { expect, test } from "vitest";
import { STORAGE_KEY } from "../../core/storageKeys";
import { files } from "../../platform/files";
import { keyValue } from "../../platform/keyValue";
import { removeLeftPhotos } from "./leftPhotos";

test("a photo that nobody kept goes at the second start, one of an unsaved answer stays", async () => {
  await removeLeftPhotos();
  for (const name of ["forgotten.jpg", "answer.jpg"]) await files.write(`captured/${name}`, "photo");
  const answers = [["item", { photos: [{ photoPath: "captured/answer.jpg" }] }]];
  await keyValue.set(STORAGE_KEY.UNSAVED_ANSWERS, JSON.stringify(answers));
  // The photos weren't in an earlier list, so this start just records both names.
  await removeLeftPhotos();
  await files.write("captured/new.jpg", "photo");
  expect(await files.list("captured")).toEqual(["answer.jpg", "forgotten.jpg", "new.jpg"]);
  // `forgotten.jpg` is now in the recorded list and goes. The unsaved answers mention
  // `answer.jpg`, and `new.jpg` came after the list was written.
  await removeLeftPhotos();
  expect(await files.list("captured")).toEqual(["answer.jpg", "new.jpg"]);
});
