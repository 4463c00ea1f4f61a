import { call, put, takeLatest } from "typed-redux-saga";
import { onError } from "../core/logging";
import { STORAGE_KEY } from "../core/storageKeys";
import { keyValue } from "../platform/keyValue";
import { persistNavigationFailed } from "./navigationErrors";
import { locationChanged } from "./state";

/** Paths that are no place to return to after a restart. */
const checkIsPathBlacklisted = (path: string): boolean => path === "/" || path.startsWith("/setup");

function* persistNavigation({ payload: { location } }: ReturnType<typeof locationChanged>) {
  if (checkIsPathBlacklisted(location.pathname)) return;
  try {
    yield* call(() => keyValue.set(STORAGE_KEY.NAVIGATION, location.pathname));
  } catch (error) {
    onError("PERSIST NAVIGATION ERROR: ", error);
    yield* put(persistNavigationFailed(error));
  }
}

/** Stores the latest path, for restarts that return to it. */
export function* navigationPersistence() {
  yield* takeLatest(locationChanged, persistNavigation);
}
