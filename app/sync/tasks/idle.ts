/*
 * Counts the minutes that pass without a sync request and hangs the periodic upkeep on that count.
 * syncInBackground waits for either a request, which sets the count back to 0, or a full minute,
 * which raises it and runs one tick. Multiples of 15 bring a full pass with sync, pruning and a
 * refill of the download queue; other work hangs on remainders of the same count.
 */
import { call, put, race, type SagaGenerator, select, spawn, take } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { pause } from "../../core/async/pause";
import { logGeneral } from "../../core/logging";
import { now } from "../../core/time";
import { t } from "../../core/translator";
import { mayRestart } from "../../device/mayRestart";
import { InstallMode, overTheAirCheck } from "../../device/tasks/overTheAirCheck";
import { refreshMemoryUsage, refreshStorageInfo } from "../../device/tasks/resources";
import { kiosk } from "../../platform/kiosk";
import { restart } from "../../platform/restart";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { syncInfoSelector, syncUp } from "../../state/syncInfo";
import { selectSystemMemoryUsage } from "../../state/system";
import { pruneData } from "../engine/pruneData";
import { clearStaleDownloads } from "../files/staleDownloads";
import { hydrateDownloadQueue } from "./fileDownloadTask";

const IDLE_MINUTE = 60_000;
const MINUTES_BETWEEN_PASSES = 15;
const MINUTES_BETWEEN_MEMORY_CHECKS = 5;
const MOST_MEMORY = 0.8;

const exitApp = (): void =>
  restart.exit({ text: t("Kevra is closed for a fresh start."), openAgain: t("Open again") });

/** Exits before the memory is full, since nobody restarts these tablets by hand. */
function* exitOnHighMemory(): SagaGenerator<void> {
  if (!(yield* select(selectFeatureToggleEnabled("MOBILE_TARVO_CLOSE_APP_ON_MEMORY_HIGH")))) return;
  const usage = yield* select(selectSystemMemoryUsage);
  // Without a measurement nothing happens. The limit itself is still allowed: 800 of 1000 stays
  // open, 850 of 1000 exits.
  if (!usage || usage.used / usage.total <= MOST_MEMORY) return;
  const { used, total } = usage;
  logGeneral("MEMORY_HIGH_EXITING_APP", { json: JSON.stringify({ used, total }) });
  exitApp();
}

/** Runs once a minute while nothing is sent. `idleMinutes` begins at 1. */
function* tickWhileIdle(idleMinutes: number): SagaGenerator<void> {
  const time = now();
  const isNight = time.hour() === 2 && time.minute() === 0;
  // After an error the device tries every minute, since nobody tells it that the server is back.
  const { syncUpError, syncDownError } = yield* select(syncInfoSelector);
  const minutesAfterPass = idleMinutes % MINUTES_BETWEEN_PASSES;
  if (syncUpError || syncDownError || minutesAfterPass === 0) yield* put(syncUp());
  if (minutesAfterPass === 0) {
    yield* call(pruneData);
    yield* call(clearStaleDownloads);
    yield* call(attempt, "DOWNLOAD_QUEUE_NOT_FILLED", hydrateDownloadQueue);
  }
  // Minute 1 also leaves a remainder of 1, but no pass came before it, so the first check falls on
  // minute 16, then 31. It is spawned so that the tick doesn't wait for it.
  if (minutesAfterPass === 1 && idleMinutes !== 1)
    yield* spawn(overTheAirCheck, "syncFlow", InstallMode.IMMEDIATE);
  const isKiosk = yield* call(() => kiosk.isPresent());
  if (isKiosk && isNight && mayRestart()) exitApp();
  if (idleMinutes === 1) yield* spawn(refreshStorageInfo);
  // Comes before the memory check, so that at minute 15 the check follows a new measurement; at
  // minutes 5 and 10 it uses what the state already holds.
  if (minutesAfterPass === 0) yield* call(refreshMemoryUsage);
  if (isKiosk && idleMinutes % MINUTES_BETWEEN_MEMORY_CHECKS === 0) yield* call(exitOnHighMemory);
}

/** Does its work while nobody enters anything. */
export function* syncInBackground(): SagaGenerator<never> {
  let idleMinutes = 0;
  for (;;) {
    // A syncUp that the tick itself puts doesn't reset the count, because this race isn't waiting
    // while the tick runs. syncFlow buffers that request, and the minutes go on past 15.
    const { request } = yield* race({ request: take(syncUp), minute: call(pause, IDLE_MINUTE) });
    idleMinutes = request ? 0 : idleMinutes + 1;
    if (!request) yield* call(tickWhileIdle, idleMinutes);
  }
}
