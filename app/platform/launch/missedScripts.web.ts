const missed = new Set<string>();

const isScript = async (address: string): Promise<boolean> => {
  // A guest network gives its own page in place of the script.
  const answer = await fetch(address, { cache: "reload" }).catch(() => null);
  return answer?.headers.get("Content-Type")?.includes("javascript") ?? false;
};

/**
 * Until the service worker has all scripts, they come over the network. Where one didn't come, older browsers (still
 * Chromium 153) only remember that and never ask again; a new page does. So it is loaded when somebody asks a second time
 * and the script is there. The browser asks before that drops what was typed.
 */
export const reloadForMissedScripts = (reload = () => location.reload()): void =>
  addEventListener("vite:preloadError", ({ payload }) => {
    const address = /http\S+$/.exec(payload.message)?.[0];
    if (!address) return;
    // Tasks ask again by themselves, and must not load the page each time.
    const isAskedAgain = missed.has(address) && navigator.userActivation.isActive;
    missed.add(address);
    if (isAskedAgain) void isScript(address).then((isThere) => isThere && reload());
  });
