import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { NETWORK_STATUS } from "../../core/constants";
import { toGlobalId } from "../../core/globalId";
import { files as storage } from "../../platform/files";
import { updateSyncItem } from "../../state/syncInfo";
import { addFilesToQueue, FileDownloadStatus } from "../../sync/state/fileDownload";
import { drawScreen } from "../../testing/screen";
import type { FileInfo } from "../fileInfo";
import { FileViewer } from "./FileViewer";
import { FileViewerModal } from "./FileViewerModal";

const recipe = (name: string): FileInfo => ({
  id: name,
  name,
  fileExtension: "html",
  html: `<p>${name}</p>`,
});
const button = (name: string) => page.getByRole("button", { name, exact: true });

test("files are leafed through, and the menu is that of the one that shows", async () => {
  const openFileActions = vi.fn();
  const files = ["Chowder", "Halibut", "Short rib"].map(recipe);
  drawScreen(null);
  const closed = PromisePortal.showPortalAsync(FileViewerModal, { files, initialIndex: 1, openFileActions });
  await button("next button").click();
  await expect.element(page.getByRole("dialog", { name: "Short rib" })).toBeVisible();
  await expect.element(button("next button")).toBeDisabled();
  await button("More").click();
  expect(openFileActions).toHaveBeenCalledWith(files[2], false);
  await button("prev button").click();
  await button("prev button").click();
  await expect.element(page.getByTitle("Chowder")).toBeVisible();
  await expect.element(button("prev button")).toBeDisabled();
  await button("Close").click();
  await expect(closed).resolves.toEqual({ cancelled: true });
});

test("a file on its way says so, can be asked for again, and shows when it has come", async () => {
  const id = toGlobalId("CompanyFile", "F");
  const screen = drawScreen(null, { answers: { companyFile: { id } } });
  const file = { id, name: "Dishwasher", fileExtension: "html", fileURI: null, html: null };
  PromisePortal.showPortal(FileViewerModal, { files: [file], openFileActions: () => {} });
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.NONE));
  await expect.element(page.getByText("Download paused.")).toBeVisible();
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  await expect.element(page.getByText("Download in progress.")).toBeVisible();
  screen.store.dispatch(addFilesToQueue([{ id: "F", s3File: "manual", status: FileDownloadStatus.Error }]));
  await button("Try again").click();
  await expect.element(page.getByText("Download in progress.")).toBeVisible();
  const waiting = { id: "F", s3File: "manual", status: FileDownloadStatus.Pending };
  expect(screen.store.getState().fileDownload.get("F")).toEqual(waiting);

  // A page without any text is on the device, too, so nothing more is loaded.
  screen.answers.companyFile = { id, html: "" };
  await screen.changeRows();
  await expect.element(page.getByTitle("Dishwasher")).toBeVisible();
});

/** Each width is a picture of its own. */
const storePicture = async (width: number) => {
  const canvas = new OffscreenCanvas(width, 10);
  canvas.getContext("2d");
  await storage.write("media/chart.png", await canvas.convertToBlob());
};

test("who reads an open file has its latest version, which may lie at the same path", async () => {
  await storePicture(20);
  const file = { id: "chart", name: "Chart", fileExtension: "png", fileURI: "media/chart.png", html: null };
  const { answers, changeRows } = drawScreen(null, { answers: { companyFile: file } });
  PromisePortal.showPortal(FileViewerModal, { files: [file], openFileActions: () => {} });
  const shown = () => document.querySelector<HTMLImageElement>("[role=dialog] img");
  await expect.poll(() => shown()?.naturalWidth).toBe(20);

  const first = shown();
  answers.companyFile = { ...file, name: "Colours" };
  await changeRows();
  await expect.element(page.getByRole("img", { name: "Colours" })).toBeVisible();
  expect(shown()).toBe(first);

  await storePicture(30);
  answers.companyFile = { ...file, downloadTimestamp: 2 };
  await changeRows();
  await expect.poll(() => shown()?.naturalWidth).toBe(30);

  answers.companyFile = { ...file, fileExtension: "html", fileURI: null, html: "Contains PEANUTS" };
  await changeRows();
  await page.frameLocator(page.getByTitle("Chart")).getByText("Contains PEANUTS").click();
  answers.companyFile = { ...file, fileURI: null };
  await changeRows();
  await expect.element(page.getByText(/^Download/).first()).toBeVisible();
});

test.each<[string, FileInfo, string | null]>([
  ["no file", {}, "Fullscreen"],
  ["a document", { name: "Manual", fileExtension: "pdf", fileURI: "media/manual.pdf" }, "Fullscreen"],
  ["a page", recipe("Chowder"), "Fullscreen"],
  [
    "what a browser cannot show",
    { name: "Letter", fileExtension: "docx", fileURI: "media/letter.docx" },
    null,
  ],
])("the button for the whole screen is there for %s, or not", async (_name, fileInfo, name) => {
  drawScreen(<FileViewer allowFullscreen fileInfo={fileInfo} />);
  const found = page.getByRole("button", { name: /full ?screen/i });
  if (name === null) {
    await expect.element(page.getByText(/^This file type cannot be shown here/)).toBeVisible();
    return expect.element(found).not.toBeInTheDocument();
  }
  await expect.element(found).toHaveAccessibleName(name);
  if (!fileInfo.name) return expect.element(found).toBeDisabled();
  await found.click();
  await expect.element(page.getByRole("dialog", { name: fileInfo.name })).toBeVisible();
  await expect.element(button("More")).not.toBeInTheDocument();
});
