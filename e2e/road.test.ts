/*
 * Tests what a tablet meets outside a steady connection: a stopped server, links, fonts, the
 * device's appearance and a second tab. All tests use the same tablet and server in turn. The
 * first one replaces the tablet and starts the server again, and the later ones go on from there.
 */
import { expect, test } from "vitest";
import { SHARED_ADDRESS } from "./browser";
import { ROW } from "./firstScreen";
import { openLocation } from "./location";
import { getBegin } from "./time";

const { server, open } = await openLocation();
let tablet = await open("tablet");

const checkmark = (name: string) => tablet.page.getByRole("checkbox", { name });
const answer = async (name: string) => {
  await checkmark(name).click();
  // A reload or a closed browser right after the click could otherwise lose the answer before it
  // is written.
  await tablet.untilSaved(checkmark(name));
};
const expectAnswered = (name: string) =>
  expect.poll(() => checkmark(name).getAttribute("aria-checked")).toBe("true");

const FIRST = "The truck is clean and cold";
const SECOND = "Cold goods are put away within 15 minutes";

test("what is answered without a network reaches the server, once, with person and time", async () => {
  // Taken before the first answer, so that older results in the data are not counted below.
  const begin = getBegin();
  await tablet.signIn("Daniel Okafor", "2222");
  await tablet.openList("Receiving a delivery");
  await answer(FIRST);
  await tablet.page.reload();
  await tablet.openList("Receiving a delivery");
  await expectAnswered(FIRST);

  await server.stop();
  await tablet.signIn("Daniel Okafor", "2222");
  await answer(SECOND);
  await tablet.close();
  // The server is still stopped, so the list and both answers have to come from what the device
  // kept.
  tablet = await open("tablet");
  await tablet.openList("Receiving a delivery");
  await expectAnswered(FIRST);
  await expectAnswered(SECOND);

  await server.start();
  await tablet.page.getByRole("button", { name: /^Harborside Kitchen\./ }).click();
  await tablet.page.getByRole("button", { name: "Sync Now" }).click();
  const people = await server.rows("Person");
  const daniel = people.find(({ firstName }) => firstName === "Daniel")?.id;
  // One answer was given with the server running and one without it, which makes 2. Results of
  // other people don't count.
  const answered = async () =>
    (await server.rows("ItemResult")).filter(
      ({ completionTime, personId }) => Number(completionTime) >= begin && personId === daniel,
    ).length;
  await expect.poll(answered).toBe(2);
});

test("texts and icons have their fonts", async () => {
  const loaded = () =>
    tablet.page.evaluate(() =>
      [...document.fonts].filter(({ status }) => status === "loaded").map(({ family }) => family),
    );
  await expect.poll(loaded).toEqual(expect.arrayContaining(["Open Sans", "MaterialDesignIcons"]));
});

test("a link opens its list, and only once", async () => {
  const template = (await server.rows("ListTemplate")).find(({ title }) => title === "Opening kitchen");
  const list = (await server.rows("ListInstance")).find(
    ({ listId, completionTime }) => listId === template?.id && completionTime === null,
  );
  const { page } = tablet;
  await page.goto(`${SHARED_ADDRESS}/lists?listInstanceId=${String(list?.id)}`);
  await page.getByRole("heading", { name: "Opening kitchen" }).waitFor();
  // The reload has to end on the first screen. If the link still worked, the list would open
  // again.
  await page.reload();
  await page.locator(ROW).first().waitFor();
});

test("the application follows the appearance of the device, and so does the page before it draws", async () => {
  const { page } = tablet;
  const readBackgrounds = () =>
    page.getByRole("main").evaluate((main) => {
      const read = (element: Element | null): string =>
        element ? getComputedStyle(element).backgroundColor : "";
      let frame: Element | null = main;
      // A transparent element shows what lies behind it, so this climbs to the first ancestor with
      // a colour of its own. Above the root there is no parent, `read` gives an empty text and the
      // loop ends.
      while (read(frame) === "rgba(0, 0, 0, 0)") frame = frame?.parentElement ?? null;
      return [read(document.documentElement), read(frame)];
    });
  for (const [colorScheme, background] of [
    ["dark", "rgb(17, 17, 19)"],
    ["light", "rgb(249, 249, 249)"],
  ] as const) {
    await page.emulateMedia({ colorScheme });
    // The root element and the frame around the content must agree, or the colour would change
    // once the application draws.
    await expect.poll(readBackgrounds).toEqual([background, background]);
  }
});

test("a second tab says that the application is open elsewhere, and can take over", async () => {
  const second = await tablet.secondTab();
  await second.getByRole("heading", { name: "Kevra is open in another tab" }).waitFor();
  // The first tab leaves the application, though it stays open.
  await tablet.page.goto("about:blank");
  await second.getByRole("button", { name: "Use Kevra here" }).click();
  await second.locator(ROW).first().waitFor();
  await second.close();
});
