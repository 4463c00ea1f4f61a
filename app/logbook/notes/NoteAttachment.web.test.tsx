/*
 * Draws one attachment in a real browser while the lookup of file addresses is mocked, so each
 * test decides when a file can be reached. A test starts with no address at all, then gives one
 * and checks what the attachment makes of it: a retried film, a film that plays in place, or a
 * photo that appears by itself.
 */
import { type ReactElement, useState } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { dbManager } from "../../database";
import { recordFilm } from "../../files/components/testFilm";
import { fetchFileAddress } from "../../files/fetchFileAddress";
import { drawScreen } from "../../testing/screen";
import { NoteAttachment } from "./NoteAttachment";

vi.mock(import("../../files/fetchFileAddress"));

/**
 * These are the defaults: the local database knows the file but has no path for it, and no address
 * is found. A test sets its own address after this call, since an earlier one would be overwritten
 * here.
 */
const draw = (element: ReactElement) => {
  drawScreen(element);
  vi.spyOn(dbManager, "runReadQuery").mockResolvedValue([{ id: "file", local: null }]);
  vi.mocked(fetchFileAddress).mockResolvedValue(null);
};

test("a film that its device is still sending can be asked for again", async () => {
  const film = { id: "film", fileURI: "film.mp4", fileExtension: "mp4", isUploaded: false, thumbnail: null };
  draw(<NoteAttachment attachment={film} />);
  await page.getByRole("button", { name: "Play video" }).click();
  await expect.element(page.getByText("This video is not uploaded yet")).toBeVisible();

  // The first answer was null, so only a second lookup can bring this address to the player.
  vi.mocked(fetchFileAddress).mockResolvedValue(`${location.origin}/film.mp4`);
  await page.getByRole("button", { name: "Retry" }).click();
  // The player was opened, but this test has no film.
  await expect.element(page.getByText("This video cannot be played on this device.")).toBeVisible();
});

test("a film that is shown large plays in its place", async () => {
  const film = { id: "film", fileURI: null, fileExtension: "mp4", isUploaded: true, thumbnail: null };
  draw(<NoteAttachment attachment={film} isWide />);
  vi.mocked(fetchFileAddress).mockResolvedValue(URL.createObjectURL(await recordFilm()));
  await page.getByRole("button", { name: "Play video" }).click();
  // A position above zero means that the film really runs, not just that a player was drawn.
  await expect.poll(() => document.querySelector("video")?.currentTime).toBeGreaterThan(0);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a photo that its device was still sending is seen as soon as it has come", async () => {
  const photo = { id: "photo", fileURI: null, fileExtension: "jpg", thumbnail: null };
  // The state lives in a parent, so the same mounted attachment sees `isUploaded` change from
  // false to true.
  const Sent = () => {
    const [isUploaded, setIsUploaded] = useState(false);
    return (
      <>
        <button onClick={() => setIsUploaded(true)}>Send</button>
        <NoteAttachment attachment={{ ...photo, isUploaded }} isWide />
      </>
    );
  };
  draw(<Sent />);
  await expect.element(page.getByText("Not uploaded yet, tap to retry")).toBeVisible();
  // The address is set before the change of the prop. Nobody taps to retry here, so the change
  // alone has to lead to the photo.
  vi.mocked(fetchFileAddress).mockResolvedValue("data:image/gif;base64,R0lGODlhAQABAAAAACw=");
  await page.getByRole("button", { name: "Send" }).click();
  await expect.element(page.getByText("Not uploaded yet, tap to retry")).not.toBeInTheDocument();
});
