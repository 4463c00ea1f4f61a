/*
 * Starts the built application in a real browser that is connected to a local server, for
 * benchmarks that need a whole device. `openDevice` starts two servers, one for the application
 * and one for the benchmark pages, and lets `fill` change the first one's data before the browser
 * connects. `makeLarge`, the default, does so by copying one checklist item 500 times. The caller
 * has to call `close`, which stops everything and removes the temporary folder.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { chromium } from "playwright-core";
import { ItemType } from "../app/database/entities";
import { separatePresses } from "../app/testing/presses";
import { connect } from "../e2e/entrance";
import { ROW } from "../e2e/firstScreen";
import { type RunningServer, startServer } from "../server";
import { syncedTables } from "../server/data/tables";

// The built benchmarks run from a folder of their own inside `dist`.
const built = join(dirname(fileURLToPath(import.meta.url)), "..", "..");

export const LARGE_LIST = "Receiving a delivery";
/** The first item that `makeLarge` adds to the list. */
export const ITEM = '[role="checkbox"][aria-label="Shelf 1"]';

/** Adds 500 items at the top of the list. */
function makeLarge(server: RunningServer): void {
  const database = server.database();
  // Looks for one checkmark item in an unfinished list of that title, whose rows serve as the
  // pattern for the new ones.
  const [item] = database.query(
    `SELECT item.id, item.itemTemplateId, item.listInstanceId FROM ItemResult item
     JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.type = ?
     JOIN ListInstance list ON list.id = item.listInstanceId AND list.completionTime IS NULL
     JOIN ListTemplate ON ListTemplate.id = list.listId AND ListTemplate.title = ?`,
    ItemType.Checkmark,
    LARGE_LIST,
  );
  // When the query has found nothing, the id is undefined, no row matches it and the error says
  // what is missing.
  const find = (name: string, id: unknown) => {
    const table = syncedTables.get(name);
    const row = table && database.find(table, { id: String(id) });
    if (!row) throw new Error(`The demo has no ${name} for ${LARGE_LIST}`);
    return { table, row };
  };
  const template = find("ItemTemplate", item?.itemTemplateId);
  const result = find("ItemResult", item?.id);
  const list = find("ListInstance", item?.listInstanceId);
  // One transaction and one change time for all rows, so the list never holds only some of them.
  database.transaction(() => {
    const time = database.clock.change();
    for (let at = 1; at <= 500; at++) {
      // Adding 1000 gives each number four digits. Without that, 1, 10 and 100 would all be padded
      // to the same id.
      const itemTemplateId = `a${1000 + at}`.padEnd(32, "0");
      // Runs from -500 to -1, which places the new items before those that count from 0.
      const place = { sortOrder: at - 501 };
      const names = { id: itemTemplateId, parentId: itemTemplateId, text: `Shelf ${at}` };
      database.insert(template.table, { ...template.row, ...names, ...place }, time);
      const ids = { id: `b${1000 + at}`.padEnd(32, "0"), itemTemplateId };
      // The copied row keeps its `listInstanceId`, so all new results land in the same list.
      database.insert(result.table, { ...result.row, ...ids, ...place }, time);
    }
    // The count is stored in the list's own row, so it is raised by as many items as were
    // inserted.
    const incompleteCount = Number(list.row.incompleteCount) + 500;
    database.update(list.table, list.row, { incompleteCount }, time);
  });
}

/** Opens a browser that is connected to the demo location and has its data, to which `fill` may add some. */
export async function openDevice(fill = makeLarge) {
  const folder = mkdtempSync(join(tmpdir(), "kevra-bench-"));
  const [server, plain] = await Promise.all([
    startServer({ dataDir: join(folder, "server"), applicationFolder: join(built, "web") }),
    startServer({ dataDir: join(folder, "plain"), applicationFolder: join(built, "bench", "web") }),
  ]);
  // Done before the page first connects, so that the added rows come with its first data.
  fill(server);
  const context = await chromium.launchPersistentContext(join(folder, "profile"), {
    // The benchmarks look for English words, whatever the system speaks.
    locale: "en-US",
    executablePath: process.env.CHROMIUM_PATH,
    viewport: { width: 1280, height: 800 },
  });
  // Has to be registered before the first navigation, as it runs ahead of each page's own scripts.
  await context.addInitScript(separatePresses);
  const page = await context.newPage();
  await page.goto(server.address);
  await connect(page, "HARBOR");
  await page.locator(ROW).first().waitFor();
  // Waits until a service worker is active. The registration itself is replaced by undefined, as
  // results leave the page serialized.
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => undefined));
  return {
    page,
    address: server.address,
    plainAddress: plain.address,
    close: async () => {
      // The browser goes first, then the servers, and last the folder that holds the files of
      // both.
      await context.close();
      await Promise.all([server.close(), plain.close()]);
      rmSync(folder, { recursive: true, force: true });
    },
  };
}
