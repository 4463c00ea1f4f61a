import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { dispatchAction } from "../../../core/store/bridge";
import { files } from "../../../platform/files";
import { updateSyncItem } from "../../../state/syncInfo";
import { openChecklist, testItem } from "../../../testing/checklist";

let count = 0;

const open = (file: object) => {
  count += 1;
  const companyFile = { id: `file${count}`, name: "Chart", fileExtension: "png", ...file };
  openChecklist([
    testItem(`media${count}`, "TEXT", "Colours", { itemTemplate: { displayFileInline: true, companyFile } }),
  ]);
};

test("a picture stands above its text", async () => {
  const canvas = new OffscreenCanvas(20, 10);
  canvas.getContext("2d");
  await files.write("media/chart.png", await canvas.convertToBlob());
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
