import { afterEach, expect, test } from "vitest";
import { files, PROTECTED_FOLDER } from ".";

const INFO = `${PROTECTED_FOLDER}/locations/kitchen.json`;

afterEach(async () => {
  for (const folder of ["media", "logs", PROTECTED_FOLDER]) await files.remove(folder);
});

test("writes, reads and replaces texts and bytes, making folders on the way", async () => {
  const photo = Uint8Array.from([0, 200, 255]);
  await files.write("media/kitchen/photo.jpg", photo);
  await files.write("media/kitchen/note.txt", "A long old text");
  await files.write("media/kitchen/note.txt", new Blob(["Crème 🍮"]));
  expect(await files.read("media/kitchen/photo.jpg")).toEqual(photo);
  expect(await files.readText("media/kitchen/note.txt")).toBe("Crème 🍮");
  expect(await files.size("media/kitchen/photo.jpg")).toBe(3);
  expect(await files.list("media/kitchen")).toEqual(["note.txt", "photo.jpg"]);
  expect(await files.list("media")).toEqual(["kitchen"]);
  const source = await files.uploadSource("media/kitchen/photo.jpg");
  expect(new Uint8Array(await source.arrayBuffer())).toEqual(photo);
  await expect(files.readText("media/kitchen/none")).rejects.toThrow();
  await expect(files.list("media/none")).rejects.toThrow();
});

test("writes the same file twice at once, as after a double tap", async () => {
  await Promise.all(["first", "second"].map((text) => files.write("media/note.txt", text)));
  expect(await files.readText("media/note.txt")).toMatch(/^(first|second)$/);
});

test("tells files, folders and nothing apart", async () => {
  await files.write("media/a/file", "x");
  const paths = ["media", "media/a", "media/a/file", "media/b", "media/b/c", "media/a/file/x"];
  expect(await Promise.all(paths.map((path) => files.exists(path)))).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ]);
  expect(await Promise.all(paths.map((path) => files.isFolder(path)))).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
});

test("moves, copies and removes files and whole folders", async () => {
  await files.write("media/old/deep/a", "a");
  await files.write("media/old/b", "b");
  await files.write("media/new", "in the way");
  await files.remove("media/new");
  await files.move("media/old", "media/new");
  expect(await files.exists("media/old")).toBe(false);
  expect(await files.readText("media/new/deep/a")).toBe("a");

  await files.copy("media/new/b", "media/new/c");
  await files.move("media/new/b", "media/new/deep/a");
  expect(await files.readText("media/new/deep/a")).toBe("b");
  expect(await files.list("media/new")).toEqual(["c", "deep"]);
  await expect(files.move("media/none", "media/new/c")).rejects.toThrow();
  expect(await files.readText("media/new/c")).toBe("b");

  await files.remove("media");
  await files.remove("media");
  expect(await files.exists("media")).toBe(false);
});

test("loses no line of several added at once", async () => {
  const lines = Array.from({ length: 20 }, (_, at) => `line ${at}\n`);
  await Promise.all(lines.map((line) => files.append("logs/today", line)));
  expect((await files.readText("logs/today")).split("\n").toSorted()).toEqual(
    ["", ...lines.map((line) => line.trim())].toSorted(),
  );
});

test("protected files read like others, also when they change their place", async () => {
  await files.write(INFO, '{"deviceKey":"secret"}');
  await files.append(INFO, " ");
  expect(await files.readText(INFO)).toBe('{"deviceKey":"secret"} ');
  expect(await files.size(INFO)).toBe(23);
  await files.move(INFO, "logs/plain.json");
  expect(await files.readText("logs/plain.json")).toBe('{"deviceKey":"secret"} ');
  await files.copy("logs/plain.json", INFO);
  expect(await files.readText(INFO)).toBe('{"deviceKey":"secret"} ');
});

test.each(["../secret", "media/../../x", "/etc/passwd", "media//a", "", "media/a\\..\\b", "media/."])(
  "refuses the path %j",
  async (path) => {
    await expect(files.write(path, "x")).rejects.toThrow("Not a path");
    await expect(files.remove(path)).rejects.toThrow("Not a path");
  },
);
