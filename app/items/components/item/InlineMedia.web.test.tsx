/*
 * Checks in a real browser what an item's inline file shows when it is present, deleted or not yet
 * downloaded, and that its arrival doesn't shift the text below. Each test opens a list with one
 * TEXT item through open, after setting up the stored picture or the connection it needs.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { dispatchAction } from "../../../core/store/bridge";
import { files } from "../../../platform/files";
import { updateSyncItem } from "../../../state/syncInfo";
import { openChecklist, testItem } from "../../../testing/checklist";

/**
 * Gives each opened item and file an id of its own, so that records from an earlier test aren't
 * mixed up with them.
 */
let count = 0;

/**
 * The given fields are spread last and so replace the defaults. With {} the file has a name but no
 * fileURI, which means it hasn't arrived.
 */
const open = (file: object) => {
  count += 1;
  const companyFile: object = { id: `file${count}`, name: "Chart", fileExtension: "png", ...file };
  const itemTemplate = { displayFileInline: true, companyFile };
  return openChecklist([testItem(`media${count}`, "TEXT", "Colours", { itemTemplate })]);
};
const writePicture = async () => {
  // The picture stays blank. Its 20 by 10 pixels match the size given in the last test.
  const canvas = new OffscreenCanvas(20, 10);
  canvas.getContext("2d");
  await files.write("media/chart.png", await canvas.convertToBlob());
};

test("a picture stands above its text", async () => {
  await writePicture();
  open({ fileURI: "media/chart.png" });
  await expect.element(page.getByRole("img", { name: "Chart" })).toBeVisible();
});

test("a picture that somebody removed says so", async () => {
  open({ fileURI: "media/gone.png" });
  await expect.element(page.getByText("Cannot display video")).toBeVisible();
});

test("a picture that has not come yet says so without a network", async () => {
  open({});
  await dispatchAction(updateSyncItem("connectivityStatus", "none"));
  await expect.element(page.getByText("This media has not finished downloading.")).toBeVisible();
});

test("a picture moves nothing when it arrives", async () => {
  await writePicture();
  const size = { width: 20, height: 10 };
  // Room is kept for a file that hasn't arrived only while online, so the connection is set here
  // and not taken for granted.
  await dispatchAction(updateSyncItem("connectivityStatus", "wifi"));
  const waiting = open(size);
  const getTop = () => page.getByText("Colours").element().getBoundingClientRect().top;
  await expect.element(page.getByText("Colours")).toBeVisible();
  const before = getTop();
  // Closed before the second list opens, so that "Colours" finds one element and getTop measures
  // the right row.
  waiting.close();
  open({ ...size, fileURI: "media/chart.png" });
  await expect.element(page.getByRole("img", { name: "Chart" })).toBeVisible();
  expect(getTop()).toBe(before);
});
