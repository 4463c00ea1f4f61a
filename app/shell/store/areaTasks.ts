import { afterFirstScreen } from "../../core/async/firstScreen";
import type { StoreModule } from "../../core/store/dynamicStore";
import { areas } from "../areas";

/** The first screen needs none of their code. */
const modulesOf = (kind: "tasks" | "deviceTasks"): readonly StoreModule[] =>
  areas.flatMap(({ name, [kind]: load }) =>
    load ? [{ id: `${name}-${kind}-module`, tasks: () => afterFirstScreen().then(load) }] : [],
  );

/** Run while a connected location is shown. */
export const locationModules = modulesOf("tasks");

/** Run as long as the application does. */
export const deviceModules = modulesOf("deviceTasks");
