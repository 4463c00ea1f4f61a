import type { Updates } from "./types";

export type * from "./types";

// The browser installs a new version beside the running one and lets it wait until no page uses that any more.
// Loading a page again never gets there, so the new version has to be called.

const getRegistration = async () => navigator.serviceWorker?.getRegistration();

function start(version: ServiceWorker): void {
  navigator.serviceWorker.addEventListener("controllerchange", () => location.reload(), { once: true });
  version.postMessage({ type: "SKIP_WAITING" });
}

const installed = (version: ServiceWorker) =>
  new Promise<void>((resolve, reject) => {
    const check = () => {
      if (version.state === "installed") resolve();
      else if (version.state === "redundant") reject(new Error("The new version could not be installed"));
    };
    version.addEventListener("statechange", check);
    check();
  });

async function findNewest(): Promise<ServiceWorker | null> {
  const registration = await getRegistration();
  return registration?.installing ?? registration?.waiting ?? null;
}

async function check(): Promise<boolean> {
  await (await getRegistration())?.update();
  return (await findNewest()) !== null;
}

async function download(): Promise<void> {
  const version = await findNewest();
  if (version) await installed(version);
}

export const updates: Updates = {
  runningPatch: async () => null,
  async startWaiting() {
    const waiting = (await getRegistration())?.waiting;
    if (waiting) start(waiting);
  },
  check,
  download,
  async install() {
    if (!(await check())) return "unavailable";
    await download();
    await this.startWaiting();
    return "done";
  },
};
