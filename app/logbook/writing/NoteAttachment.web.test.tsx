/*
 * Checks both answers to a request for a video's address: null leads to a message with a Retry
 * button, an address leads on to the player. Each answer is set before the click that asks for it.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { dbManager } from "../../database";
import { fetchFileAddress } from "../../files/fetchFileAddress";
import { drawScreen } from "../../testing/screen";
import { NoteAttachment } from "./NoteAttachment";

// Vitest moves this call above the imports, so the component gets the mocked function as well.
vi.mock(import("../../files/fetchFileAddress"));

test("a film that its device is still sending can be asked for again", async () => {
  const film = { id: "film", fileURI: "film.mp4", fileExtension: "mp4", thumbnail: null };
  drawScreen(<NoteAttachment attachment={film} />);
  vi.spyOn(dbManager, "runReadQuery").mockResolvedValue([{ id: "film", local: null }]);
  vi.mocked(fetchFileAddress).mockResolvedValue(null);
  await page.getByRole("button", { name: "Play video" }).click();
  await expect.element(page.getByText("This video is not uploaded yet")).toBeVisible();

  vi.mocked(fetchFileAddress).mockResolvedValue(`${location.origin}/film.mp4`);
  await page.getByRole("button", { name: "Retry" }).click();
  // The player has the address, behind which this test has no film.
  await expect.element(page.getByText("This video cannot be played on this device.")).toBeVisible();
});
