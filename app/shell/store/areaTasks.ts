import { afterFirstScreen } from "../../core/async/firstScreen";
import type { StoreModule } from "../../core/store/dynamicStore";
import { areas } from "../areas";

/** Loaded later, since the first screen needs none of it. */
const modulesOf = (kind: "tasks" | "deviceTasks"): readonly StoreModule[] =>
  areas.flatMap(({ name, [kind]: load }) =>
    load ? [{ id: `${name}-${kind}-module`, tasks: () => afterFirstScreen().then(load) }] : [],
  );

/** Tasks that run while a connected location is shown. */
export const locationModules = modulesOf("tasks");

/** Tasks that run as long as the application. */
export const deviceModules = modulesOf("deviceTasks");
