/*
 * Runs the sheet in a browser with stored files and judges the result by its pixels. The test
 * photo is red above blue, so the share of red in what was written tells which rows were kept. For
 * the circle the device's chooser is replaced by one prepared file, which has to be written before
 * the sheet opens. Several tests end by listing the folder, because files made on the way must be
 * gone and only the returned one may remain.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { CAPTURED_PATH } from "../../platform/camera";
import { files } from "../../platform/files";
import { pictures } from "../../platform/pictures";
import { emptyPlace } from "../../testing/place";
import { PromisePortal } from "../portal/PromisePortal";
import { shownSnackbar } from "../snackbar/SnackbarManager";
import { AddMediaSheet } from "./AddMediaSheet";

const CHOSEN = `${CAPTURED_PATH}/chosen`;
const RED = "red";
const BLUE = "blue";

const root = emptyPlace({ fillsPage: true });
// The tests compare the whole listing of the folder, so it has to be empty first. Rendering is
// only scheduled by `render`; the frame gives the provider time to mount before a pop-up is asked
// for.
beforeEach(async () => {
  await files.remove(CAPTURED_PATH);
  root.render(<PromisePortal.Provider>{null}</PromisePortal.Provider>);
  await new Promise(requestAnimationFrame);
});

const press = (name: string) => page.getByRole("button", { name }).click();

/** As phones write it: lying on its side, with a note on how it was held. Upright it is 600 wide, red above blue. */
const writeTurnedPhoto = async () => {
  const canvas = new OffscreenCanvas(800, 600);
  const context = canvas.getContext("2d");
  // Stored, red is the left half and blue the right. The orientation turns the left side to the
  // top, so 800 by 600 becomes 600 by 800, with red in rows 0 to 399.
  for (const [index, color] of [RED, BLUE].entries()) {
    context!.fillStyle = color;
    context!.fillRect(index * 400, 0, 400, 600);
  }
  const jpeg = await canvas.convertToBlob({ type: "image/jpeg", quality: 1 });
  // One entry: the orientation, a short, is 6.
  const entry = [0x01, 0x12, 0, 3, 0, 0, 0, 1, 0, 6, 0, 0];
  const tiff = [0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, ...entry, 0, 0, 0, 0];
  const exif = [0x45, 0x78, 0x69, 0x66, 0, 0, ...tiff];
  // The length counts its own two bytes too: 32 bytes of `exif` give 34. It is written as a 0 and
  // one byte, so the note has to stay below 256.
  const note = new Uint8Array([0xff, 0xe1, 0, exif.length + 2, ...exif]);
  // The note must stand directly behind the two bytes that begin every JPEG, so the picture is
  // split there.
  await files.write(CHOSEN, new Blob([jpeg.slice(0, 2), note, jpeg.slice(2)]));
};

const chooseForCircle = () => {
  // Answers a single call. Each sheet opened through this function gets its own answer.
  vi.spyOn(pictures, "choose").mockResolvedValueOnce([CHOSEN]);
  return PromisePortal.showPortalAsync(AddMediaSheet, {
    options: ["library"],
    cropType: "circle",
    width: 400,
    height: 400,
  });
};

const photo = page.getByRole("group", { name: /^Photo/ });

/** The size of what was written, and how much of it from above is red. */
const look = async (path = "") => {
  const image = await createImageBitmap(await files.uploadSource(path));
  const context = new OffscreenCanvas(image.width, image.height).getContext("2d");
  context?.drawImage(image, 0, 0);
  // One column from the middle is enough, since the colours differ only from row to row. A pixel
  // has four bytes, red first; blue has almost none, and the limit of 128 leaves room for what
  // JPEG changes.
  const column = context?.getImageData(image.width / 2, 0, 1, image.height).data ?? [];
  const rows = Array.from({ length: image.height }, (_, row) => (column[row * 4] ?? 0) > 128);
  return { size: [image.width, image.height], red: rows.filter(Boolean).length / image.height };
};

test("a photo that was held upright is moved in the circle, and only its part is left", async () => {
  await writeTurnedPhoto();
  const result = chooseForCircle();
  await expect.element(page.getByRole("button", { name: "Save" })).toBeEnabled();
  photo.element().focus();
  // Enough repeats to reach the photo's end. Without a move the circle would hold rows 100 to 700,
  // which are half red, so the result shows that the keys worked.
  await userEvent.keyboard("{ArrowUp>20/}");
  await press("Save");
  const { data } = await result;
  // The result is one medium or a list of them. `flat` makes a list of either, and no result gives
  // an empty path.
  const [{ path } = { path: "" }] = [data ?? []].flat();
  const { size, red } = await look(path);
  expect(size).toEqual([400, 400]);
  // Of 800 rows the upper 600.
  expect(red).toBeCloseTo(2 / 3, 1);
  // The result can come before the other files are removed, so the folder is asked repeatedly. It
  // lists names without the folder, hence the split.
  await expect.poll(() => files.list(CAPTURED_PATH)).toEqual([path.split("/")[1]]);
});

test("what is seen in the circle is what is kept, moved by the mouse and enlarged by the wheel", async () => {
  await writeTurnedPhoto();
  const result = chooseForCircle();
  await expect.element(page.getByRole("button", { name: "Save" })).toBeEnabled();
  const area = photo.element();
  const { left, top, width, height } = area.getBoundingClientRect();
  const centre = { clientX: left + width / 2, clientY: top + height / 2, bubbles: true };
  // Doubles the scale, so that the circle holds 300 rows in place of 600. The pointer is in the
  // centre, which leaves rows 250 to 550 in view.
  area.dispatchEvent(new WheelEvent("wheel", { ...centre, deltaY: -300 * Math.log(2) }));
  // A quarter of the circle down.
  const moved = { ...centre, clientY: centre.clientY + (Math.min(width, height) - 32) / 4 };
  // The 32 above is the margin of 16 on both sides of the circle. A quarter of the circle is 75 of
  // its 300 rows, and pulling the photo down brings earlier rows into view.
  area.dispatchEvent(new MouseEvent("mousedown", { ...centre, buttons: 1 }));
  area.dispatchEvent(new MouseEvent("mousemove", { ...moved, buttons: 1 }));
  area.dispatchEvent(new MouseEvent("mouseup", moved));
  await press("Save");
  const { data } = await result;
  // Of the rows from 175 to 475, those above 400.
  expect((await look([data ?? []].flat()[0]?.path)).red).toBeCloseTo(3 / 4, 1);
});

test("neither a photo that is given up nor one that cannot be read leaves a file", async () => {
  await writeTurnedPhoto();
  const left = chooseForCircle();
  await press("Close");
  expect((await left).cancelled).toBe(true);
  await expect.poll(() => files.list(CAPTURED_PATH)).toEqual([]);

  await files.write(CHOSEN, "No picture");
  const unreadable = chooseForCircle();
  // Nobody presses anything here: CropModal cancels by itself when the picture cannot be prepared.
  expect((await unreadable).cancelled).toBe(true);
  expect(shownSnackbar.get()?.message).toMatch(/cannot read that picture/);
  await expect.poll(() => files.list(CAPTURED_PATH)).toEqual([]);
});

test("somebody's photo from the camera is cut too", async () => {
  // A single source skips the choice and opens the camera at once. No size is given, so the 400 by
  // 400 expected below is the sheet's default.
  const result = PromisePortal.showPortalAsync(AddMediaSheet, { options: ["camera"], cropType: "circle" });
  await press("Take Picture");
  await press("Retake");
  await press("Take Picture");
  await press("Larger");
  await press("Save");
  const { data } = await result;
  const [{ path } = { path: "" }] = [data ?? []].flat();
  expect((await look(path)).size).toEqual([400, 400]);
  await expect.poll(() => files.list(CAPTURED_PATH)).toEqual([path.split("/")[1]]);
});

test("a browser that records no films for every device offers those that the device keeps", async () => {
  vi.spyOn(MediaRecorder, "isTypeSupported").mockImplementation((type) => type.startsWith("video/webm"));
  const result = PromisePortal.showPortalAsync(AddMediaSheet, { options: ["video", "library"] });
  // Waiting for this row first matters: the next line looks just once, and would also find no
  // video row in a sheet that isn't drawn yet.
  await expect.element(page.getByRole("button", { name: "Choose from this device" })).toBeVisible();
  expect(page.getByRole("button", { name: "Record a video" }).query()).toBeNull();
  await press("Close");
  expect((await result).cancelled).toBe(true);
});
