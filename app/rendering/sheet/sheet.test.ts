import { readFile, writeFile } from "node:fs/promises";
import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { readCodes } from "../../testing/readCodes.node";
import { decodePicture } from "../raster/decodePicture";
import { drawLabel, getFileName } from "./drawLabel";
import { panels, sheet } from "./labels";

driveClock();

/**
 * VITE_UPDATE_LABELS=1 npx vitest run app/rendering/sheet
 * draws the expected pictures anew. Somebody looks at each that has changed before it stays.
 */
const isUpdate = import.meta.env.VITE_UPDATE_LABELS === "1";

test.each(Object.entries(sheet))("%s", async (name, { codes = [], ...label }) => {
  const { png = "", err } = await drawLabel(label);
  expect(err).toBeUndefined();
  const file = new URL(`pictures/${getFileName(name)}`, import.meta.url);
  if (isUpdate) await writeFile(file, png.split(",")[1] ?? "", "base64");
  const expected = `data:image/png;base64,${(await readFile(file)).toString("base64")}`;
  // The dots count, not how they are packed.
  expect(decodePicture(png)).toEqual(decodePicture(expected));
  expect(new Set(await readCodes(png))).toEqual(new Set(codes));
});

test("a panel that only a browser draws makes the label fail where there is none", async () => {
  const [panel] = Object.values(panels);
  const { png, err } = await drawLabel(panel ?? expect.fail());
  expect(png).toBeUndefined();
  expect(err).toMatchObject({ message: "Could not find a mounted WebViewExecutor.Component" });
});
