import { findRoute, type PathPattern } from "../../router";
import { ADD, CREATE, LIST_INSTANCE_CONFIGURATION, LIST_TEMPLATE_CONFIGURATION } from "./paths";

/** Screens that are still to come. One that is built leaves this list, and what leads to it appears. */
export const TO_COME: readonly PathPattern[] = [
  ADD,
  CREATE,
  `${LIST_TEMPLATE_CONFIGURATION}/:id`,
  `${LIST_INSTANCE_CONFIGURATION}/:id`,
].map((path) => ({ path, exact: true }));

/** No control leads to such a path. Old links do, and are told. */
export const isToCome = (path: string): boolean => findRoute(TO_COME, path.split("?")[0] ?? "") !== null;
