import { clock } from "../clock";
import { createListeners } from "../listeners";
import { restart } from "../restart";
import type { Updates, UpdateStatus } from "./types";

export type * from "./types";

// The browser installs a new version beside the running one and lets it wait until no page uses that any more.
// Loading a page again never gets there, so the new version has to be called.

const statuses = createListeners<UpdateStatus>();

async function tellOf<Result>(status: UpdateStatus, step: () => Promise<Result>): Promise<Result> {
  statuses.tell(status);
  try {
    return await step();
  } catch (error) {
    statuses.tell("UNKNOWN_ERROR");
    throw error;
  }
}

const getRegistration = async () => navigator.serviceWorker?.getRegistration();

/** Milliseconds. A call that comes while the running version is busy may have no effect for minutes, so it is repeated. */
const PAUSE_BETWEEN_CALLS = 1000;

function start(version: ServiceWorker, mayRestart: () => boolean): void {
  statuses.tell("INSTALLING_UPDATE");
  let hasTakenOver = false;
  const goOn = () => {
    if (!mayRestart()) return;
    if (!hasTakenOver) return version.postMessage({ type: "SKIP_WAITING" });
    clock.clearInterval(calls);
    statuses.tell("UPDATE_INSTALLED");
    restart.restart();
  };
  const calls = clock.setInterval(goOn, PAUSE_BETWEEN_CALLS);
  const takeOver = () => {
    hasTakenOver = true;
    goOn();
  };
  navigator.serviceWorker.addEventListener("controllerchange", takeOver, { once: true });
  goOn();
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

/** None while the first version is being installed, as its page runs that one already. */
async function findNewest(): Promise<ServiceWorker | null> {
  const registration = await getRegistration();
  return registration?.active ? (registration.installing ?? registration.waiting) : null;
}

const check = () =>
  tellOf("CHECKING_FOR_UPDATE", async () => {
    const registration = await getRegistration();
    if (registration) await registration.update();
    // The first version could not be installed, for example because the network broke off. Kevra needs it to open offline.
    else await navigator.serviceWorker?.register("/sw.js");
    const isThere = (await findNewest()) !== null;
    if (!isThere) statuses.tell("UP_TO_DATE");
    return isThere;
  });

const download = () =>
  tellOf("DOWNLOADING_PACKAGE", async () => {
    const version = await findNewest();
    if (version) await installed(version);
  });

export const updates: Updates = {
  subscribe: statuses.add,
  runningPatch: async () => null,
  async startWaiting(mayRestart) {
    const waiting = (await getRegistration())?.waiting;
    if (waiting) start(waiting, mayRestart);
  },
  check,
  download,
  async install() {
    if (!(await check())) return "unavailable";
    await download();
    await this.startWaiting(() => true);
    return "done";
  },
};
