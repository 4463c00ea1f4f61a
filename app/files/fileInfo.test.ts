/*
 * A missing extension must leave no dot behind, and a missing name must become the word "File".
 */
import { expect, test } from "vitest";
import { getFileName } from "./fileInfo";

test.each([
  [{ name: "Guide", fileExtension: "pdf" }, "Guide.pdf"],
  [{ name: "Guide", fileExtension: null }, "Guide"],
  [{ name: null, fileExtension: "pdf" }, "File.pdf"],
])("a file of %j is called %s", (file, name) => expect(getFileName(file)).toBe(name));
