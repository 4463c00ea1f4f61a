import type { Page } from "playwright-core";

/** Types on buttons with both thumbs, as people do: each comes down before the other one lifts. */
export async function typeWithThumbs(page: Page, keys: string): Promise<void> {
  const screen = await page.context().newCDPSession(page);
  // A time of their own, in which a busy machine doesn't make them rest on the keys.
  let time = Date.now() / 1000;
  const touch = (type: "touchStart" | "touchEnd", touchPoints: { id: number; x: number; y: number }[]) => {
    time += 0.05;
    return screen.send("Input.dispatchTouchEvent", { type, touchPoints, timestamp: time });
  };
  let last: { id: number; x: number; y: number } | undefined;
  for (const [at, name] of Array.from(keys).entries()) {
    const key = await page.getByRole("button", { name, exact: true }).boundingBox();
    if (!key) throw new Error(`No key says ${name}`);
    const next = { id: at % 2, x: key.x + key.width / 2, y: key.y + key.height / 2 };
    await touch("touchStart", last ? [last, next] : [next]);
    if (last) await touch("touchEnd", [last]);
    last = next;
  }
  await touch("touchEnd", []);
  await screen.detach();
}
