import type { SagaGenerator } from "typed-redux-saga";
import type { Step } from "../../core/async/effectResult";
import { clock } from "../../platform/clock";

// Printers that are about to restart. What they say until then is no sign that they are back.

/** Milliseconds for which a printer may still answer after it was told. None is back as soon. */
const TIME_TO_GO = 3000;

/** By their ids in the device manager, each with what it was told last. */
const leaving = new Map<string, unknown>();

/** Runs the step that has the printer restart, with all that has to come before. */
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
