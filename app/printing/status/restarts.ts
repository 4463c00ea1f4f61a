import type { SagaGenerator } from "typed-redux-saga";
import type { Step } from "../../core/async/effectResult";
import { clock } from "../../platform/clock";

// Notes printers that are about to restart. Answers until then don't mean that they are back.

/** Milliseconds for which a printer may still answer after the command. No restart is faster than that. */
const TIME_TO_GO = 3000;

/** The last restart command of each printer, by its device id. */
const leaving = new Map<string, unknown>();

/** Runs a step that restarts the printer. Answers during the step, and for a few seconds after it, are ignored. */
export function* restarting<Result>(deviceId: string, step: Step<Result>): SagaGenerator<Result> {
  leaving.set(deviceId, step);
  try {
    return yield* step();
  } finally {
    clock.setTimeout(() => {
      if (leaving.get(deviceId) === step) leaving.delete(deviceId);
    }, TIME_TO_GO);
  }
}

export const isAboutToRestart = (deviceId: string): boolean => leaving.has(deviceId);
