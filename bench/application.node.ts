import type { Locator, Page } from "playwright-core";
import { openArea, signIn } from "../e2e/entrance";
import {
  MOST_SCRIPT,
  noteFirstFrame,
  readFirstFrame,
  readFirstScripts,
  ROW,
  totalOf,
} from "../e2e/firstScreen";
import type { Content, Drawn } from "./barePage.web";
import { ITEM, LARGE_LIST, openDevice } from "./device.node";
import { copyRowsSql } from "./fullTablet";
import type { Comparison, Way } from "./measure";

const copyContent = (): Content => {
  const copy = (node: Node): Drawn => {
    if (!(node instanceof Element)) return node.textContent ?? "";
    const attributes: Record<string, unknown> = {};
    for (const { name, value } of node.attributes) attributes[name === "class" ? "className" : name] = value;
    if (node instanceof HTMLElement || node instanceof SVGElement)
      attributes.style = Object.fromEntries(
        [...node.style].map((name) => [name, node.style.getPropertyValue(name)]),
      );
    return { name: node.localName, attributes, children: [...node.childNodes].map(copy) };
  };
  const rules = [...document.styleSheets].flatMap((sheet) => [...sheet.cssRules]);
  return {
    css: rules.map((rule) => rule.cssText).join("\n"),
    drawn: [...(document.querySelector("#root")?.childNodes ?? [])].map(copy),
  };
};

async function prepareSecondVisit() {
  const { page, address, plainAddress, close } = await openDevice();
  await page.addInitScript(noteFirstFrame, ROW);
  const countRows = () => page.locator(ROW).count();
  const amount = () => readFirstFrame(page);
  let content = "";
  return {
    product: {
      run: () => page.goto(address).then(() => undefined),
      amount,
      async result() {
        content = JSON.stringify(await page.evaluate(copyContent));
        return countRows();
      },
    },
    baseline: {
      async before() {
        await page.goto(`${plainAddress}/barePage.html`);
        await page.waitForFunction(() => "keepContent" in globalThis);
        await page.evaluate((text) => keepContent(text), content);
      },
      run: () => page.goto(`${plainAddress}/barePage.html`).then(() => undefined),
      amount,
      result: countRows,
    },
    close,
  };
}

async function prepareScript() {
  const { page, address, close } = await openDevice();
  await page.addInitScript(noteFirstFrame, ROW);
  return {
    product: {
      run: () => page.goto(address).then(() => undefined),
      amount: async () => totalOf(await readFirstScripts(page)),
    },
    close,
  };
}

/** Sets the mark "tap" when a finger leaves the screen for the next time. */
const noteTap = () =>
  addEventListener("pointerup", ({ timeStamp }) => performance.mark("tap", { startTime: timeStamp }), {
    capture: true,
    once: true,
  });
/**
 * Finds the middle of an element, to tap on by position. Playwright's own click would examine the page during the
 * measurement.
 */
const findPlace = async (element: Locator): Promise<{ readonly x: number; readonly y: number }> => {
  // The list may be below the visible part: its place depends on the time of day.
  await element.scrollIntoViewIfNeeded();
  const box = await element.boundingBox();
  if (!box) throw new Error("There is nothing to tap on");
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
};
const readSinceTap = async (page: Page): Promise<number> => {
  const shown = await readFirstFrame(page);
  const tap = await page.evaluate(() => performance.getEntriesByName("tap")[0]?.startTime);
  return shown - (tap ?? Number.NaN);
};

async function prepareOpening() {
  const { page, address, close } = await openDevice();
  const session = await page.context().newCDPSession(page);
  const list = page.locator(`[aria-label^="List: ${LARGE_LIST}"]`);
  let place = { x: 0, y: 0 };
  return {
    product: {
      async before() {
        await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
        await page.goto(address);
        await page.locator(ROW).first().waitFor();
        await openArea(page, "Lists");
        await list.waitFor();
        await page.waitForLoadState("networkidle");
        place = await findPlace(list);
        await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
        await page.evaluate(noteFirstFrame, ITEM);
        await page.evaluate(noteTap);
      },
      run: () => page.mouse.click(place.x, place.y),
      amount: () => readSinceTap(page),
    },
    close,
  };
}

/** Measures how long the labels take to appear again, on a tablet that keeps each print of the demo so many times. */
async function openLabelsAgain(times: number): Promise<Way & { readonly close: () => Promise<void> }> {
  const { page, address, close } = await openDevice((server) =>
    server.database().sql.exec(copyRowsSql("DateCodeLabel", times)),
  );
  const label = page.getByRole("button", { name: "Clam chowder", exact: true });
  await page.goto(address);
  await signIn(page, "Maria Alvarez", "1111");
  await openArea(page, "Labels");
  await label.waitFor();
  // The start goes on to write labels of the application's own, which show from the next visit on.
  await page.getByText("Utility Labels", { exact: true }).waitFor();
  let place = { x: 0, y: 0 };
  return {
    async before() {
      await openArea(page, "Home");
      await page.locator(ROW).first().waitFor();
      await page.waitForLoadState("networkidle");
      place = await findPlace(page.getByRole("link", { name: "Labels Tab" }));
      await page.evaluate(() => performance.clearMarks());
      await page.evaluate(noteFirstFrame, '[aria-label="Clam chowder"]');
      await page.evaluate(noteTap);
    },
    run: () => page.mouse.click(place.x, place.y),
    amount: () => readSinceTap(page),
    result: () => page.getByRole("button").filter({ hasText: "prep" }).allInnerTexts(),
    close,
  };
}

async function prepareLabelsAgain() {
  // 20,000 prints, beside a tenth of them.
  const [product, baseline] = await Promise.all([openLabelsAgain(270), openLabelsAgain(27)]);
  return { product, baseline, close: () => Promise.all([product.close(), baseline.close()]) };
}

/** Sets the mark "shown" at the first frame after the tap in which the screen's text has changed. */
const noteArea = () => {
  performance.clearMarks();
  const read = () => document.querySelector('[role="main"]')?.textContent;
  const before = read();
  const look = () => {
    const text = read();
    const isOther = performance.getEntriesByName("tap").length > 0 && text && text !== before;
    if (isOther) performance.mark("shown");
    else requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
};
const untilIdle = (page: Page) =>
  page.evaluate(() => new Promise<void>((resolve) => void requestIdleCallback(() => resolve())));

/** Measures how long the slowest area takes to appear, each opened for the first time since the start. */
async function prepareAreas() {
  const { page, address, close } = await openDevice();
  const session = await page.context().newCDPSession(page);
  const open = async (tab: Locator) => {
    const place = await findPlace(tab);
    await untilIdle(page);
    await page.evaluate(noteArea);
    await page.evaluate(noteTap);
    await page.mouse.click(place.x, place.y);
    return readSinceTap(page);
  };
  let slowest = 0;
  return {
    product: {
      async before() {
        await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
        await page.goto(address);
        await signIn(page, "Maria Alvarez", "1111");
        await page.waitForLoadState("networkidle");
        await session.send("Emulation.setCPUThrottlingRate", { rate: 6 });
      },
      async run() {
        slowest = 0;
        // The first area is open after the start.
        const [, ...tabs] = await page.getByRole("link", { name: / Tab$/ }).all();
        for (const tab of tabs) slowest = Math.max(slowest, await open(tab));
      },
      amount: async () => slowest,
    },
    close,
  };
}

const noteChange = (selector: string) => {
  performance.clearMarks();
  const observer = new MutationObserver(() => {
    performance.mark("shown");
    observer.disconnect();
  });
  const row = document.querySelector(selector);
  if (row) observer.observe(row, { attributeFilter: ["aria-checked"] });
};

/** Milliseconds after which a second tap on an item counts again. */
const TIME_BETWEEN_TAPS = 500;

async function prepareAnswer() {
  const { page, address, plainAddress, close } = await openDevice();
  const plainPage = await page.context().newPage();
  await plainPage.goto(`${plainAddress}/plainItem.html`);
  await page.goto(address);
  await signIn(page, "Daniel Okafor", "2222");
  await openArea(page, "Lists");
  await page.locator(`[aria-label^="List: ${LARGE_LIST}"]`).click();
  const tapOn = (tapped: Page) => {
    let place = { x: 0, y: 0 };
    return {
      async before() {
        await tapped.bringToFront();
        await tapped.waitForTimeout(TIME_BETWEEN_TAPS);
        await tapped.locator(`${ITEM}:not([aria-busy="true"])`).waitFor();
        place = await findPlace(tapped.locator(ITEM));
        await tapped.evaluate(noteChange, ITEM);
        await tapped.evaluate(noteTap);
      },
      run: () => tapped.mouse.click(place.x, place.y),
      amount: () => readSinceTap(tapped),
      result: () => tapped.locator(ITEM).getAttribute("aria-checked"),
    };
  };
  return { product: tapOn(page), baseline: tapOn(plainPage), close };
}

/**
 * Sets the mark "sent" when a label leaves for its printer. Requests for the printer's status use the same connection,
 * but have no "~DY".
 */
const noteLabels = () => {
  globalThis.WebSocket = class extends WebSocket {
    override send(data: Parameters<WebSocket["send"]>[0]): void {
      if (typeof data === "string" && data.includes("~DY")) performance.mark("sent");
      super.send(data);
    }
  };
};

/** Milliseconds that the application needs after a start to find the printers. */
const FINDING_PRINTERS = 5000;

/** Measures the first label after a start, or a later one that is printed after the printer's pause. */
const prepareLabel = (isFirst: boolean) => async () => {
  const { page, address, close } = await openDevice();
  await page.addInitScript(noteLabels);
  const tile = page.getByRole("button", { name: "Clam chowder", exact: true });
  const untilSent = () => page.waitForFunction(() => performance.getEntriesByName("sent").length > 0);
  const openLabels = async () => {
    await page.goto(address);
    await page.getByRole("link", { name: "Labels" }).click();
    await tile.waitFor();
    await page.waitForTimeout(FINDING_PRINTERS);
  };
  if (!isFirst) {
    await openLabels();
    await tile.click();
    await untilSent();
  }
  let place = { x: 0, y: 0 };
  return {
    product: {
      async before() {
        if (isFirst) await openLabels();
        // The printer pauses for less than this after each label.
        else await page.waitForTimeout(500);
        place = await findPlace(tile);
        await page.evaluate(() => performance.clearMarks());
        await page.evaluate(noteTap);
      },
      run: () => page.mouse.click(place.x, place.y),
      async amount() {
        await untilSent();
        return page.evaluate(() => {
          const [sent, tap] = ["sent", "tap"].map((name) => performance.getEntriesByName(name)[0]?.startTime);
          return (sent ?? Number.NaN) - (tap ?? Number.NaN);
        });
      },
    },
    close,
  };
};

/** Measured in the built application, with the local server and a browser of their own. */
export const application: readonly Comparison[] = [
  { path: "first useful screen, second visit", goal: { Chromium: 2 }, prepare: prepareSecondVisit },
  {
    path: "script for the first screen, compressed",
    goal: { Chromium: MOST_SCRIPT },
    unit: "KB",
    prepare: prepareScript,
  },
  { path: "from the tap to a checklist with 500 items", goal: { Chromium: 300 }, prepare: prepareOpening },
  { path: "from the first tap to the slowest area", goal: { Chromium: 200 }, prepare: prepareAreas },
  { path: "full tablet: labels, second visit", goal: { Chromium: 2 }, prepare: prepareLabelsAgain },
  { path: "from the tap to the first label", goal: { Chromium: 100 }, prepare: prepareLabel(true) },
  { path: "from the tap to the next label", goal: { Chromium: 30 }, prepare: prepareLabel(false) },
  { path: "a tap until the row has changed", goal: { Chromium: 2 }, prepare: prepareAnswer },
];
