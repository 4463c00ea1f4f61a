import { eventChannel } from "redux-saga";
import { call, take } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { onError } from "../../core/logging";
import { dbManager } from "../../database";
import { restart } from "../../platform/restart";
import { isConnected } from "./network";

const UNTIL_NEXT_TRY = 10_000;

async function tryToReplace(): Promise<boolean> {
  try {
    await dbManager.replaceDamagedDB();
    return true;
  } catch (error) {
    onError("DAMAGED_DATABASE_STAYS", error);
    return false;
  }
}

/**
 * Replaces a damaged database and restarts. While the server can't be reached, people go on with the part that can be
 * read.
 */
export function* damagedDatabaseWatcher() {
  const damages = eventChannel<true>((emit) => dbManager.onDamage(() => emit(true)));
  yield* take(damages);
  // Tries by itself, since the damaged part may never be read again.
  while (!((yield* call(isConnected)) && (yield* call(tryToReplace)))) yield* call(pause, UNTIL_NEXT_TRY);
  restart.restart();
}
