import { expect, test } from "vitest";
import { createFileQueueActions, createFileQueueReducer, type QueuedFile } from "./fileQueue";

const actions = createFileQueueActions({ add: "ADD", remove: "REMOVE", update: "UPDATE" });
const { addFilesToQueue, removeFilesFromQueue, updateFile } = actions;
const reduce = createFileQueueReducer<QueuedFile>(actions);

test("thousands of files keep their order while they arrive one after the other", () => {
  const ids = Array.from({ length: 3000 }, (_, at) => `file ${at}`);
  let queue = reduce(undefined, addFilesToQueue(ids.map((id) => ({ id, status: "error", error: "lost" }))));
  queue = reduce(queue, addFilesToQueue([{ id: "file 7" }, { id: "late" }]));
  expect(queue.get("file 7")).toEqual({ id: "file 7" });

  const before = queue;
  for (const id of [...ids, "late"]) {
    expect(queue.isComplete()).toBe(false);
    queue = reduce(queue, updateFile(id, { status: "complete" }));
  }
  expect(queue.isComplete()).toBe(true);
  expect(queue.values().map(({ id }) => id)).toEqual([...ids, "late"]);
  expect(queue.get("file 2999")).toEqual({ id: "file 2999", status: "complete", error: "lost" });
  expect(before.get("file 2999")?.status).toBe("error");

  queue = reduce(queue, removeFilesFromQueue(ids.slice(1)));
  expect(queue.values().map(({ id }) => id)).toEqual(["file 0", "late"]);
  expect(queue.get("file 1")).toBeUndefined();
});
