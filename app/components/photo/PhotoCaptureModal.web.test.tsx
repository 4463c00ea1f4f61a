/*
 * Takes photos with the browser's camera through the whole pop-up, and checks both the pixels of
 * the result and the files that remain. Promises that the tests settle themselves hold back a
 * write or the camera's permission, so that somebody can leave at exactly that moment. The folder
 * is emptied before each test, because its complete listing is compared.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { CAPTURED_PATH } from "../../platform/camera";
import { files } from "../../platform/files";
import { deferred } from "../../testing/deferred";
import { newFinger } from "../../testing/fingers";
import { emptyPlace } from "../../testing/place";
import { PromisePortal } from "../portal/PromisePortal";
import { PhotoCaptureModal } from "./PhotoCaptureModal";

const root = emptyPlace({ fillsPage: true });

beforeEach(async () => {
  await files.remove(CAPTURED_PATH);
  root.render(<PromisePortal.Provider>{null}</PromisePortal.Provider>);
  await new Promise(requestAnimationFrame);
});
// The spies sit on shared objects, `files` and `navigator`, and would otherwise hold back the next
// test's camera or files.
afterEach(() => {
  vi.restoreAllMocks();
});

/**
 * Looked up anew at each use, so it also finds the second photo after a retake.
 */
const photo = page.getByRole("img", { name: /^Photo/ });

const takePicture = async () => {
  await page.getByRole("button", { name: "Take Picture" }).click();
  // Nobody can draw on it before it is read. From then on it has its own size.
  await expect.element(photo).toHaveAttribute("width", "640");
};

const pixelsOf = async (path: string) => {
  const image = await createImageBitmap(await files.uploadSource(path));
  const context = new OffscreenCanvas(image.width, image.height).getContext("2d");
  context?.drawImage(image, 0, 0);
  return { width: image.width, at: (x: number, y: number) => context?.getImageData(x, y, 1, 1).data };
};

test("takes a photo, lets people draw on it, and leaves only that file", async () => {
  const result = PromisePortal.showPortalAsync(PhotoCaptureModal);
  await takePicture();
  // Gives up a first photo on purpose: the listing below shows that its file is gone.
  await page.getByRole("button", { name: "Retake" }).click();
  await takePicture();

  await page.getByRole("button", { name: "Pen colour" }).click();
  await page.getByRole("button", { name: "Black" }).click();
  // The photo is centred in its element, so this point is 320, 240 in the file, whatever size the
  // screen gives it.
  const middle = { x: photo.element().clientWidth / 2, y: photo.element().clientHeight / 2 };
  await photo.click({ position: middle });
  await photo.click({ position: { x: middle.x + 40, y: middle.y } });
  // Takes back the second dot alone. The first, in the middle, has to survive for the check of its
  // pixel.
  await page.getByRole("button", { name: "Undo" }).click();
  await page.getByRole("button", { name: "Save" }).click();

  const { data } = await result;
  expect(data?.path).toMatch(/^captured\/[0-9a-f]{32}\.jpg$/);
  expect(await files.list(CAPTURED_PATH)).toEqual([data?.path.split("/")[1]]);
  const { width, at } = await pixelsOf(data?.path ?? "");
  expect(width).toBe(640);
  // The brightest of red, green and blue is below 40, so the pixel is nearly black. A missing
  // pixel counts as 255 and fails.
  expect(Math.max(...(at(320, 240)?.slice(0, 3) ?? [255]))).toBeLessThan(40);
});

test("a line belongs to the finger that draws it, not to the hand beside it", async () => {
  const result = PromisePortal.showPortalAsync(PhotoCaptureModal);
  await takePicture();
  const frame = photo.element().getBoundingClientRect();
  // The photo is fitted in whole, so the smaller ratio counts. In a frame of 1280 by 720 that is
  // 1.5, and a point 200 to the right lies 300 from the middle on the screen.
  const scale = Math.min(frame.width / 640, frame.height / 480);
  /** From the middle, in pixels of the photo. */
  const at = (right: number, down: number) =>
    [frame.x + frame.width / 2 + right * scale, frame.y + frame.height / 2 + down * scale] as const;
  const [hand, finger] = [newFinger(), newFinger()];
  // The hand comes first and stays down while the finger draws, and moves once more after the
  // finger has left. So the moves of both alternate, as they would with a resting palm.
  await hand.touch(...at(200, 100));
  await finger.touch(...at(-200, -100));
  await finger.move(...at(-100, -100));
  await hand.move(...at(200, 0));
  await finger.move(...at(0, -100));
  await finger.lift();
  await hand.move(...at(200, -100));
  await hand.lift();
  await page.getByRole("button", { name: "Save" }).click();

  const pixels = await pixelsOf((await result).data?.path ?? "");
  const isDrawn = (right: number, down: number) => {
    // No colour is chosen in this test, so the pen's first one is looked for, which has far more
    // red than green.
    const [red = 0, green = 0] = pixels.at(320 + right, 240 + down) ?? [];
    return red - green > 100;
  };
  // Two points on the finger's line, and the dot where the hand came down.
  expect([isDrawn(-150, -100), isDrawn(-50, -100), isDrawn(200, 100)]).toEqual([true, true, true]);
  // Each point would be coloured by a different mix-up: the finger's line jumping from -100, -100
  // to the hand at 200, 0; the hand drawing its own line upwards; and the hand carrying on from 0,
  // -100 after the finger was lifted.
  expect([isDrawn(50, -50), isDrawn(200, 50), isDrawn(100, -100)]).toEqual([false, false, false]);
});

test("gives the photo as it was taken where nothing was drawn, and nothing when it is left", async () => {
  const kept = PromisePortal.showPortalAsync(PhotoCaptureModal);
  await takePicture();
  const taken = await files.list(CAPTURED_PATH);
  await page.getByRole("button", { name: "Save" }).click();
  // The very file that the camera wrote, not a copy, since nothing was drawn.
  expect((await kept).data).toEqual({ path: `captured/${taken[0]}` });

  const left = PromisePortal.showPortalAsync(PhotoCaptureModal);
  await takePicture();
  await page.getByRole("button", { name: "Close" }).click();
  expect((await left).cancelled).toBe(true);
  // The first photo is the caller's and stays; the second has to disappear.
  await expect.poll(() => files.list(CAPTURED_PATH)).toEqual(taken);
});

test("leaves no file behind for somebody who goes while the picture is taken", async () => {
  // Bound before the spy is set, because the replacement below would otherwise call itself.
  const write = files.write.bind(files);
  const isTaken = deferred<void>();
  const writing = vi.spyOn(files, "write").mockImplementation(async (...file) => {
    await isTaken.promise;
    return write(...file);
  });
  const remove = vi.spyOn(files, "remove");
  const result = PromisePortal.showPortalAsync(PhotoCaptureModal);
  await page.getByRole("button", { name: "Take Picture" }).click();
  // The write must have begun before somebody leaves, or there would be no late file to clear
  // away.
  await expect.poll(() => writing.mock.calls).toHaveLength(1);
  await page.getByRole("button", { name: "Cancel" }).click();
  expect((await result).cancelled).toBe(true);
  isTaken.resolve();
  // The folder is empty before the late write too, so its listing alone could pass too early. The
  // removal has to be seen first.
  await expect.poll(() => remove.mock.calls).toHaveLength(1);
  await expect.poll(() => files.list(CAPTURED_PATH)).toEqual([]);
});

test("whoever is still asked whether the camera may be used can leave, and it stays off after a late answer", async () => {
  // Reports that the question is still open, whatever this browser has been allowed.
  vi.spyOn(navigator.permissions, "query").mockResolvedValue({ state: "prompt" } as PermissionStatus);
  const isAllowed = deferred<void>();
  const getCamera = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
  const tracks: MediaStreamTrack[] = [];
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockImplementation(async (wanted) => {
    await isAllowed.promise;
    const stream = await getCamera(wanted);
    // Kept so that the test can see their state after the pop-up is gone.
    tracks.push(...stream.getTracks());
    return stream;
  });
  const result = PromisePortal.showPortalAsync(PhotoCaptureModal);
  await page.getByRole("button", { name: "Cancel" }).click();
  expect((await result).cancelled).toBe(true);
  isAllowed.resolve();
  // Exactly one track was opened, and it was stopped although the answer came after the pop-up had
  // closed.
  await expect.poll(() => tracks.map(({ readyState }) => readyState)).toEqual(["ended"]);
});
