import { gzipSync } from "node:zlib";
import type { Page } from "playwright-core";
import { LONGEST_WAIT } from "../app/core/async/firstScreen";

/** Somebody who works at the location: the application opens with them. */
export const ROW = '[aria-label*=", clocked "]';

/**
 * What the first screen may need of script, in KB, compressed. It is little more than there is, so that whatever comes in
 * beside the `area.ts` of a new area shows.
 */
export const MOST_SCRIPT = 445;

/** Runs in the page: notes when the first frame with such an element is drawn, counted from the opening of the page. */
export const noteFirstFrame = (selector: string): void => {
  const look = () => {
    if (document.querySelector(selector)) performance.mark("shown");
    else requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
};

/** It is told, and asks nothing meanwhile: on a slowed processor each question takes time from the application. */
export const readFirstFrame = (page: Page): Promise<number> =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const look = (list: PerformanceObserverEntryList) => {
          const [shown] = list.getEntriesByName("shown");
          if (shown) resolve(shown.startTime);
        };
        new PerformanceObserver(look).observe({ type: "mark", buffered: true });
      }),
  );

/**
 * The scripts that were asked for until the first frame, with their compressed size in KB. On a machine that is busy for
 * longer the others have come by then too.
 */
export async function readFirstScripts(page: Page): Promise<ReadonlyMap<string, number>> {
  const shown = await readFirstFrame(page);
  const addresses = await page.evaluate(
    (end) =>
      performance
        .getEntriesByType("resource")
        .filter(({ name, startTime }) => /\.m?js$/.test(name) && startTime < end)
        .map(({ name }) => name),
    Math.min(shown, LONGEST_WAIT),
  );
  const sizes = addresses.map(async (address) => {
    const text = await (await fetch(address)).arrayBuffer();
    return [new URL(address).pathname, gzipSync(text).length / 1000] as const;
  });
  return new Map(await Promise.all(sizes));
}

export const totalOf = (scripts: ReadonlyMap<string, number>): number =>
  [...scripts.values()].reduce((total, size) => total + size, 0);
