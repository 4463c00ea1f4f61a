import { expect, test } from "vitest";
import { sortFiles, SyncState, toListedFile } from "./syncQueue";

test("files on their way stand before the others; fonts go by their name", () => {
  const photo = { fileExtension: "JPG", createTime: 1_790_000_000 };
  const files = [
    { id: "waiting", ...photo, local: "waiting.jpg" },
    { id: "going", ...photo, status: "uploading" },
    { id: "failed", fileExtension: "pdf", local: "failed.pdf", status: "error" },
    { id: "coming", status: "downloading" },
    { id: "Slab.ttf", filename: "Slab.ttf", uri: "https://fonts.example/Slab.ttf", type: "font" as const },
  ];
  const listed = sortFiles(files).map((file) => toListedFile(file, "location"));
  expect(listed.map(({ name, status }) => [name, status])).toEqual([
    ["going.JPG", SyncState.InProgress],
    ["coming", SyncState.InProgress],
    ["waiting.JPG", SyncState.Pending],
    ["failed.pdf", SyncState.Error],
    ["Slab.ttf", SyncState.Pending],
  ]);
  expect(listed[2]).toMatchObject({ thumbnail: "media/location/waiting.jpg" });
  expect(listed[2]?.details).toMatch(/^Sep \d+, 2026 \d+:\d\d:\d\d [AP]M$/);
  expect(listed[3]).not.toHaveProperty("thumbnail");
  expect(listed[4]).toMatchObject({ details: "??" });
});
