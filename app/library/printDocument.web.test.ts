/*
 * Checks on which platforms a file counts as printable, by overwriting the platform in the shared
 * device record. The first value is put back after each test.
 */
import { afterEach, expect, test } from "vitest";
import { device } from "../platform/device";
import { isPrintAvailable } from "./printDocument";

const { platform: here } = device.info;
afterEach(() => void Object.assign(device.info, { platform: here }));

test.each([
  ["pdf", ["android", "ios", "web"]],
  // Some scanners write the extension in capitals.
  ["PDF", ["android", "ios", "web"]],
  ["docx", ["ios"]],
  ["mp4", []],
  [null, []],
])("a file with the ending %s can be printed on %j", (fileExtension, expected) => {
  // Keeps the platforms that answer yes, so "docx" leaves only "ios".
  const platforms = ["android", "ios", "web"].filter((platform) => {
    Object.assign(device.info, { platform });
    return isPrintAvailable({ fileExtension, fileURI: "media/file" });
  });
  expect(platforms).toEqual(expected);
  expect(isPrintAvailable({ fileExtension, fileURI: null, html: null })).toBe(false);
});
