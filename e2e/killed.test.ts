import { setTimeout as pause } from "node:timers/promises";
import { expect, test } from "vitest";
import { readLocationDatabase } from "./databaseFiles";
import { openLocation } from "./location";
import type { Tablet } from "./tablet";

const { server, open, profileOf } = await openLocation();

const numberIn = (text: unknown) => Number(/\d+/.exec(String(text))?.[0]);

/** After the first answer was saved. */
const DELAYS = [0, 70, 160, 290, 420];

test("a browser killed while writing leaves a whole database with every answer that counted as saved", async () => {
  let saved = 0;
  const entryOf = ({ page }: Tablet) => page.getByRole("textbox", { name: "Supplier" });

  let tablet = await open("tablet");
  for (const delay of DELAYS) {
    await tablet.signIn("Daniel Okafor", "2222");
    await tablet.openList("Receiving a delivery");
    const entry = entryOf(tablet);
    const before = saved;
    /** Counts upwards, so that what is read afterwards tells how far the writing came. */
    const write = async () => {
      for (let next = saved + 1; ; next++) {
        await entry.fill(`Supplier ${next}`);
        await entry.blur();
        await tablet.untilSaved(entry);
        saved = next;
      }
    };
    const writing = write().catch(() => undefined);
    await expect.poll(() => saved).toBeGreaterThan(before);
    await pause(delay);
    await tablet.kill();
    await writing;

    const stored = readLocationDatabase(profileOf("tablet"), (database) => ({
      check: database.prepare("PRAGMA integrity_check").get(),
      answer: database
        .prepare("SELECT resultText FROM ItemResult WHERE resultText GLOB 'Supplier [0-9]*'")
        .get()?.resultText,
    }));
    expect(stored.check).toEqual({ integrity_check: "ok" });
    expect(numberIn(stored.answer)).toBeGreaterThanOrEqual(saved);

    tablet = await open("tablet");
    await tablet.openList("Receiving a delivery");
    await expect.poll(() => entryOf(tablet).inputValue()).toMatch(/\d/);
    saved = numberIn(await entryOf(tablet).inputValue());
    expect(saved).toBeGreaterThanOrEqual(numberIn(stored.answer));
  }
});

test("a photo is kept from the press on Save, also when the browser is killed while it is made ready", async () => {
  const openList = async () => {
    await tablet.signIn("Daniel Okafor", "2222");
    await tablet.openList("Opening kitchen");
  };
  let tablet = await open("camera");
  await openList();
  await tablet.press("Photo of the walk-in shelves Take photo button", "Take Picture");
  const save = tablet.page.getByRole("button", { name: "Save" });
  await save.waitFor();
  // It would be ready too soon.
  await tablet.page.evaluate("OffscreenCanvas.prototype.convertToBlob = () => new Promise(() => {})");
  await save.click();
  await tablet.page.getByRole("button", { name: "Item photo result" }).waitFor();
  await tablet.kill();

  tablet = await open("camera");
  await openList();
  await tablet.press("Try again");
  const uploaded = async () => (await server.rows("File")).filter(({ itemResultId }) => itemResultId);
  await expect.poll(uploaded).toMatchObject([{ uploaded: 1 }]);
  await tablet.page.getByRole("button", { name: "Item photo result" }).waitFor();
});

test("work goes on where it was when the browser has ended only the database's engine", async () => {
  const tablet = await open("engine");
  const { page } = tablet;
  await tablet.signIn("Priya Raman", "3333");
  await tablet.openList("Receiving a delivery");
  const priya = (await server.rows("Person")).find(({ firstName }) => firstName === "Priya")?.id;
  const sent = async () =>
    (await server.rows("ItemResult")).filter(({ personId }) => personId === priya).length;
  const before = await sent();
  await Promise.all(page.workers().map((worker) => worker.evaluate("void setTimeout(close)")));

  const answer = page.getByRole("checkbox", { name: "The truck is clean and cold" });
  const saved = answer.and(page.locator('[aria-checked="true"]:not([aria-busy="true"])'));
  const again = page.getByRole("button", { name: "Try again" });
  await answer.click();
  // An answer that comes while the engine is still ending isn't saved, and says so.
  await saved.or(again).first().waitFor();
  if (await again.isVisible()) await again.click();
  await saved.waitFor();
  await expect.poll(sent).toBe(before + 1);

  await tablet.press("Log out");
  await tablet.signIn("Maria Alvarez", "1111");
  await tablet.openArea("Logbook");
  await page.getByText("Two high chairs are broken").first().waitFor();
});
