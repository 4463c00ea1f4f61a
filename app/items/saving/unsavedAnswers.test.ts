/*
 * Checks that a typed answer is stored with its author's id although the first read and the first
 * write of the store fail.
 */
import { expect, test, vi } from "vitest";
import { setContextInfo } from "../../core/context";
import { STORAGE_KEY } from "../../core/storageKeys";
import { keyValue } from "../../platform/keyValue";
import { keepAnswer, restoreAnswers } from "./unsavedAnswers";

test("what is typed outlives the page with its author, also when the device could not use its store at first", async () => {
  vi.spyOn(keyValue, "get").mockRejectedValueOnce(new Error("disk error"));
  // The failed read must not be remembered: the write below awaits the same read first and would
  // fail with it.
  await expect(restoreAnswers()).rejects.toThrow("disk error");
  // Only one write fails, so the second attempt in `store` has to succeed.
  vi.spyOn(keyValue, "set").mockRejectedValueOnce(new Error("disk error"));
  setContextInfo({ personId: "ana" });
  keepAnswer("soup", { resultText: "Clam chowder" }, () => {});
  const kept = [["soup", { resultText: "Clam chowder", personId: "ana" }]];
  await vi.waitFor(async () =>
    expect(JSON.parse((await keyValue.get(STORAGE_KEY.UNSAVED_ANSWERS)) ?? "")).toEqual(kept),
  );
});
