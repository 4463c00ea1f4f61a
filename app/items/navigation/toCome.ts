import { findRoute, type PathPattern } from "../../router";
import { CREATE } from "./paths";

/** Screens that are still to come. One that is built leaves this list, and what leads to it appears. */
export const TO_COME: readonly PathPattern[] = [{ path: CREATE, exact: true }];

/** No control leads to such a path. Old links do, and are told. */
export const isToCome = (path: string): boolean => findRoute(TO_COME, path.split("?")[0] ?? "") !== null;
