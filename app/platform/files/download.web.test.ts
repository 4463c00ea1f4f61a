import { afterEach, expect, test } from "vitest";
import { cdp } from "vitest/browser";
import { files } from ".";
import { driveClock } from "../../testing/clock";

const PATH = "media/icon.svg";
const icon = new URL("/icon.svg", location.href).href;

const time = driveClock();

const delayAnswers = (latency: number) =>
  cdp().send("Network.emulateNetworkConditionsByRule", {
    matchedNetworkConditions: [
      { urlPattern: icon, offline: false, latency, downloadThroughput: -1, uploadThroughput: -1 },
    ],
  });
afterEach(async () => {
  await delayAnswers(0);
  await files.remove("media");
});

test("a download becomes a file, unless the page of a guest network has come", async () => {
  expect(await files.download(icon, PATH)).toBe(200);
  expect(await files.readText(PATH)).toContain("<svg");
  expect(await files.download(location.href, "media/page.svg")).toBe(511);
  expect(await files.list("media")).toEqual(["icon.svg"]);
});

test("a download that brings nothing for a minute is given up", async () => {
  await delayAnswers(2 ** 30);
  await expect(time.until(files.download(icon, PATH))).rejects.toThrow("cut off");
  await delayAnswers(0);
  expect(await files.exists(PATH)).toBe(false);
  expect(await files.download(icon, PATH)).toBe(200);
  expect(time.pending).toBe(0);
});
