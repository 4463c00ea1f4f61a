import type { Saga } from "redux-saga";
import { afterFirstScreen } from "../../core/async/firstScreen";
import { pause } from "../../core/async/pause";
import { onError } from "../../core/logging";
import type { StoreModule } from "../../core/store/dynamicStore";
import { areas } from "../areas";

const BEFORE_ANOTHER_TRY = 10_000;

/** The first screen needs none of this code. What runs there sends what people enter, so it is asked for until it comes. */
const loadAfterFirstScreen = async (area: string, load: () => Promise<Saga>): Promise<Saga> => {
  await afterFirstScreen();
  for (;;) {
    try {
      return await load();
    } catch (error) {
      onError("AREA_TASKS_NOT_LOADED", error, { area });
      await pause(BEFORE_ANOTHER_TRY);
    }
  }
};

const gather = (kind: "tasks" | "deviceTasks"): StoreModule["laterSagas"] =>
  areas.flatMap(({ name, [kind]: load }) => (load ? [() => loadAfterFirstScreen(name, load)] : []));

/** Runs while a connected location is shown. */
export const MainModule: StoreModule = { id: "app-module", sagas: [], laterSagas: gather("tasks") };

/** Runs as long as the application does. */
export const DeviceModule: StoreModule = {
  id: "device-module",
  sagas: [],
  laterSagas: gather("deviceTasks"),
};
