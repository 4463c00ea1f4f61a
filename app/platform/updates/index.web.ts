import { clock, type TimerHandle } from "../clock";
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
const PAUSE_BETWEEN_TRIES = 1000;

let tries: TimerHandle;

/** Tries a step every second in which the page may restart, until another step replaces it. */
function keepTrying(step: () => void, mayRestart: () => boolean): void {
  const tryOnce = () => {
    if (mayRestart()) step();
  };
  clock.clearInterval(tries);
  tries = clock.setInterval(tryOnce, PAUSE_BETWEEN_TRIES);
  tryOnce();
}

function restartPage(): void {
  clock.clearInterval(tries);
  statuses.tell("UPDATE_INSTALLED");
  restart.restart();
}

/** Whether a new version has taken over while this page goes on with the one before. */
let isReplaced = false;

function call(version: ServiceWorker, mayRestart: () => boolean): void {
  statuses.tell("INSTALLING_UPDATE");
  navigator.serviceWorker.oncontrollerchange = () => {
    isReplaced = true;
    keepTrying(restartPage, mayRestart);
  };
  keepTrying(() => version.postMessage({ type: "SKIP_WAITING" }), mayRestart);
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

async function askForNewest(): Promise<void> {
  const registration = await getRegistration();
  if (registration) await registration.update();
  // The first version could not be installed, for example because the network broke off. Kevra needs it to open offline.
  else await navigator.serviceWorker?.register("/sw.js");
}

const check = () =>
  tellOf("CHECKING_FOR_UPDATE", async () => {
    // The browser may have kept half of its file, and take that for the whole as long as the server has no newer one.
    await askForNewest().catch(() => fetch("/sw.js", { cache: "reload" }).then(askForNewest));
    const isThere = isReplaced || (await findNewest()) !== null;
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
  async finishUpdate(mayRestart) {
    const { waiting, active } = (await getRegistration()) ?? {};
    if (waiting) call(waiting, mayRestart);
    else if (isReplaced) keepTrying(restartPage, mayRestart);
    else active?.postMessage({ type: "DELETE_OLD_FILES" });
  },
  check,
  download,
  async install() {
    if (!(await check())) return "unavailable";
    await download();
    await this.finishUpdate(() => true);
    return "done";
  },
};
