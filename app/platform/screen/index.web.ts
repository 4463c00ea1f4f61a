import type { Screen } from "./types";

export type * from "./types";

/** The text size with which every browser starts, in pixels. */
const USUAL_TEXT_SIZE = 16;

let shouldStayOn = false;
let lock: WakeLockSentinel | undefined;

/** The browser lets go whenever the page is hidden, so it is asked again when the page comes back. */
async function holdLock(): Promise<void> {
  if (!shouldStayOn || document.visibilityState !== "visible" || (lock && !lock.released)) return;
  const granted = await navigator.wakeLock.request("screen");
  if (shouldStayOn) lock = granted;
  else await granted.release();
}
document.addEventListener("visibilitychange", () => void holdLock().catch(() => {}));

export const screen: Screen = {
  async keepAwake(on) {
    shouldStayOn = on;
    if (!("wakeLock" in navigator)) return "unavailable";
    try {
      if (on) await holdLock();
      else await lock?.release();
      return "done";
    } catch {
      // An empty battery, or a rule of the device, can forbid it.
      return "unavailable";
    }
  },
  // Does nothing, since the page has no splash screen.
  hideSplash: () => {},
  width: () => window.innerWidth,
  textScale: () => Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / USUAL_TEXT_SIZE,
  // Adds general names, since browsers would otherwise replace missing letters by those of a font with serifs.
  fontFamily: (name) => `${name}, system-ui, sans-serif`,
};
