import { eventChannel } from "redux-saga";
import { call, take } from "typed-redux-saga";
import { getContextInfo } from "../../core/context";
import { onError } from "../../core/logging";
import { dbManager } from "../../database";
import { restart } from "../../platform/restart";
import { isConnected } from "./network";

/**
 * Begins anew with a new database once a part of the old one cannot be read. While the server cannot be reached,
 * people go on with what is left of it.
 */
export function* damagedDatabaseWatcher() {
  const damages = eventChannel<true>((emit) => dbManager.onDamage(() => emit(true)));
  let canDownload = false;
  while (!canDownload) {
    yield* take(damages);
    canDownload = yield* call(isConnected);
  }
  try {
    yield* call([dbManager, "moveDBToBackup"], getContextInfo().locationId ?? "", { isDamaged: true });
    restart.restart();
  } catch (error) {
    onError("DAMAGED_DATABASE_STAYS", error);
  }
}
