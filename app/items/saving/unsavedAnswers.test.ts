import { expect, test, vi } from "vitest";
import { STORAGE_KEY } from "../../core/storageKeys";
import { keyValue } from "../../platform/keyValue";
import { keepAnswer, restoreAnswers } from "./unsavedAnswers";

test("what is typed outlives the page also when the device could not read its store at first", async () => {
  vi.spyOn(keyValue, "get").mockRejectedValueOnce(new Error("disk error"));
  await expect(restoreAnswers()).rejects.toThrow("disk error");
  keepAnswer("soup", { resultText: "Clam chowder" }, () => {});
  await vi.waitFor(async () =>
    expect(await keyValue.get(STORAGE_KEY.UNSAVED_ANSWERS)).toContain("Clam chowder"),
  );
});
