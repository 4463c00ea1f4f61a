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
 * Begins anew with a new database once a part of the old one cannot be read. While the server cannot be reached,
 * people go on with what is left of it.
 */
export function* damagedDatabaseWatcher() {
  const damages = eventChannel<true>((emit) => dbManager.onDamage(() => emit(true)));
  yield* take(damages);
  // Perhaps nobody reads that part again, so this asks by itself.
  while (!((yield* call(isConnected)) && (yield* call(tryToReplace)))) yield* call(pause, UNTIL_NEXT_TRY);
  restart.restart();
}
