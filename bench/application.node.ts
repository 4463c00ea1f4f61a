import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { gzipSync } from "node:zlib";
import { chromium, type Page } from "playwright-core";
import { ItemType } from "../app/database/entities";
import { connect } from "../e2e/connect";
import { type RunningServer, startServer } from "../server";
import { syncedTables } from "../server/data/tables";
import type { Content, Drawn } from "./barePage.web";
import type { Comparison } from "./measure";

// This runs from its own folder among what is built.
const built = join(dirname(fileURLToPath(import.meta.url)), "..", "..");

const LARGE_LIST = "Receiving a delivery";
const ROW = '[aria-label^="List: "]';
const ITEM = '[aria-label="Shelf 1"]';

/** Puts 500 items above those that the list has. */
function makeLarge(server: RunningServer): void {
  const database = server.database();
  const [item] = database.query(
    `SELECT item.id, item.itemTemplateId, item.listInstanceId FROM ItemResult item
     JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.type = ?
     JOIN ListInstance list ON list.id = item.listInstanceId AND list.completionTime IS NULL
     JOIN ListTemplate ON ListTemplate.id = list.listId AND ListTemplate.title = ?`,
    ItemType.Checkmark,
    LARGE_LIST,
  );
  const find = (name: string, id: unknown) => {
    const table = syncedTables.get(name);
    const row = table && database.find(table, { id: String(id) });
    if (!row) throw new Error(`The demo has no ${name} for ${LARGE_LIST}`);
    return { table, row };
  };
  const template = find("ItemTemplate", item?.itemTemplateId);
  const result = find("ItemResult", item?.id);
  const list = find("ListInstance", item?.listInstanceId);
  database.transaction(() => {
    const time = database.clock.change();
    for (let at = 1; at <= 500; at++) {
      const itemTemplateId = `a${1000 + at}`.padEnd(32, "0");
      const place = { sortOrder: at - 501 };
      const names = { id: itemTemplateId, parentId: itemTemplateId, text: `Shelf ${at}` };
      database.insert(template.table, { ...template.row, ...names, ...place }, time);
      const ids = { id: `b${1000 + at}`.padEnd(32, "0"), itemTemplateId };
      database.insert(result.table, { ...result.row, ...ids, ...place }, time);
    }
    const incompleteCount = Number(list.row.incompleteCount) + 500;
    database.update(list.table, list.row, { incompleteCount }, time);
  });
}

/** A device that is connected to the demo location and has been used before. */
async function openDevice() {
  const folder = mkdtempSync(join(tmpdir(), "kevra-bench-"));
  const [server, bare] = await Promise.all([
    startServer({ dataDir: join(folder, "server"), applicationFolder: join(built, "web") }),
    startServer({ dataDir: join(folder, "bare"), applicationFolder: join(built, "bench", "web") }),
  ]);
  makeLarge(server);
  const context = await chromium.launchPersistentContext(join(folder, "profile"), {
    executablePath: process.env.CHROMIUM_PATH,
    viewport: { width: 1280, height: 800 },
  });
  const page = await context.newPage();
  await page.goto(server.address);
  await connect(page, "HARBOR");
  await page.locator(ROW).first().waitFor();
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => undefined));
  return {
    page,
    address: server.address,
    bareAddress: `${bare.address}/barePage.html`,
    close: async () => {
      await context.close();
      await Promise.all([server.close(), bare.close()]);
      rmSync(folder, { recursive: true, force: true });
    },
  };
}

/** Notes when the first frame with such an element is drawn, counted from the opening of the page. */
const noteFirstFrame = (selector: string) => {
  const look = () => {
    if (document.querySelector(selector)) performance.mark("shown");
    else requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
};
const readFirstFrame = async (page: Page): Promise<number> => {
  await page.waitForFunction(() => performance.getEntriesByName("shown").length > 0);
  return page.evaluate(() => performance.getEntriesByName("shown")[0]?.startTime ?? Number.NaN);
};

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
  const { page, address, bareAddress, close } = await openDevice();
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
        await page.goto(bareAddress);
        await page.evaluate((text) => localStorage.setItem("content", text), content);
      },
      run: () => page.goto(bareAddress).then(() => undefined),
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
      async amount() {
        const shown = await readFirstFrame(page);
        const scripts = await page.evaluate(
          (end) =>
            performance
              .getEntriesByType("resource")
              .filter(({ name, startTime }) => name.endsWith(".js") && startTime < end)
              .map(({ name }) => name),
          shown,
        );
        const texts = await Promise.all(scripts.map(async (url) => (await fetch(url)).arrayBuffer()));
        return texts.reduce((total, text) => total + gzipSync(text).length, 0) / 1000;
      },
    },
    close,
  };
}

async function prepareTap() {
  const { page, address, close } = await openDevice();
  const session = await page.context().newCDPSession(page);
  return {
    product: {
      async before() {
        await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
        await page.goto(address);
        await page.locator(ROW).first().waitFor();
        await page.waitForLoadState("networkidle");
        await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
        await page.evaluate(noteFirstFrame, ITEM);
        await page.evaluate(() =>
          addEventListener(
            "pointerup",
            ({ timeStamp }) => performance.mark("tap", { startTime: timeStamp }),
            {
              capture: true,
            },
          ),
        );
      },
      run: () => page.locator(`[aria-label^="List: ${LARGE_LIST}"]`).click(),
      async amount() {
        const shown = await readFirstFrame(page);
        const tap = await page.evaluate(() => performance.getEntriesByName("tap")[0]?.startTime);
        return shown - (tap ?? Number.NaN);
      },
    },
    close,
  };
}

/** Of the built application, with the local server and a browser of its own. */
export const application: readonly Comparison[] = [
  { path: "first useful screen, second visit", goal: { Chromium: 1.5 }, prepare: prepareSecondVisit },
  {
    path: "script for the first screen, compressed",
    goal: { Chromium: 400 },
    unit: "KB",
    prepare: prepareScript,
  },
  { path: "from the tap to a checklist with 500 items", goal: { Chromium: 300 }, prepare: prepareTap },
];
