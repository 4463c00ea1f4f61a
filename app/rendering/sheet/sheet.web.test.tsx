/*
 * Draws labels in a real browser and compares their dots with the stored pictures. Labels from
 * `sheet` must match exactly, while those from `panels` may differ in a small share of dots.
 * LabelPage has to be mounted before `drawLabel` runs, and it stays mounted for all tests.
 */
import { createRoot } from "react-dom/client";
import { beforeAll, expect, test } from "vitest";
import { commands } from "vitest/browser";
import { LabelPage } from "../../shell/watchers/LabelPage";
import { driveClock } from "../../testing/clock";
import { decodePicture } from "../raster/decodePicture";
import { drawLabel, getFileName } from "./drawLabel";
import { panels, sheet } from "./labels";

driveClock();

const pictures = import.meta.glob<string>("./pictures/*.png", {
  query: "?inline",
  import: "default",
  eager: true,
});
const expectedOf = (name: string) => decodePicture(pictures[`./pictures/${getFileName(name)}`] ?? "");

/** Another version of the browser draws the edges of letters a little differently. */
const DIFFERENT_DOTS = 0.02;

beforeAll(() => {
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  root.render(<LabelPage />);
  // Vitest runs the returned function once the last test is done.
  return () => root.unmount();
});

test.each(Object.entries(sheet))("%s has the same dots as elsewhere", async (name, label) => {
  expect(decodePicture((await drawLabel(label)).png ?? "")).toEqual(expectedOf(name));
});

test.each(Object.entries(panels))("%s", async (name, label) => {
  const { png = "", err } = await drawLabel(label);
  expect(err).toBeUndefined();
  // The pictures were loaded with the module, so the comparison below still uses the former ones.
  if (import.meta.env.VITE_UPDATE_LABELS)
    await commands.writeFile(
      `app/rendering/sheet/pictures/${getFileName(name)}`,
      png.split(",")[1] ?? "",
      "base64",
    );
  const [drawn, expected] = [decodePicture(png), expectedOf(name)];
  // Dots are compared by index, which only means the same place if both widths agree.
  expect([drawn.width, drawn.height]).toEqual([expected.width, expected.height]);
  const different = drawn.darkness.filter((darkness, at) => darkness !== expected.darkness[at]);
  // Of 10,000 dots 199 may differ, but 200 may not.
  expect(different.length / drawn.darkness.length).toBeLessThan(DIFFERENT_DOTS);
});
