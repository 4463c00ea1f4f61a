/** The addresses of scripts that could not be loaded, each with the time of the tap that last asked for it. */
const missed = new Map<string, number>();

/** A guest network answers too, but with its own page in place of the script. */
const isScript = async (address: string): Promise<boolean> => {
  const answer = await fetch(address, { cache: "reload" }).catch(() => null);
  return answer?.headers.get("Content-Type")?.includes("javascript") ?? false;
};

/**
 * Reloads the page when a script is there again, but the browser doesn't ask for it: older ones, such as Chromium 153,
 * remember a failed `import()` as long as the page is open, so that "Try again" would always fail. This happens on a
 * device's first page alone, since afterwards the service worker has all scripts. The browser asks before a reload drops
 * something unsaved.
 */
export const reloadForMissedScripts = (reload = () => location.reload()): void => {
  let tapTime = 0;
  addEventListener("click", ({ timeStamp }) => void (tapTime = timeStamp), { capture: true });
  addEventListener("vite:preloadError", ({ payload }) => {
    const address = /http\S+$/.exec(payload.message)?.[0];
    // Background tasks retry by themselves. Without a tap they would reload the page again and again.
    if (!address || !navigator.userActivation.isActive) return;
    const isAskedAgain = missed.has(address) && missed.get(address) !== tapTime;
    missed.set(address, tapTime);
    if (isAskedAgain) void isScript(address).then((isThere) => isThere && reload());
  });
};
