/*
 * Puts the store together from the reducers, the areas' commands and the tasks. Commands and
 * navigation are connected before the root tasks run, since the watchers among them can ask for a
 * route at once.
 */
import { leavePopups } from "../../components/portal/leavePopups";
import { AppCommandRouter } from "../../core/application/AppCommandRouter";
import type { DynamicStore } from "../../core/store/dynamicStore";
import type { History } from "../../router";
import { areas } from "../areas";
import { deviceModules } from "./areaTasks";
import { createStore } from "./createStore";
import { rootReducers } from "./rootReducers";
import { rootTasks } from "./rootTasks";
import { handleUncaughtSagaException } from "./uncaughtError";

/** Creates the application's only store, and starts its root tasks before anything is drawn. */
export const configureStore = (history: History): DynamicStore => {
  const store = createStore(history, {
    reducers: rootReducers,
    onUncaughtError: handleUncaughtSagaException,
  });
  // An area's commands are loaded only when one of them is called, so registering them doesn't
  // hold up the first screen.
  for (const { name, commands } of areas)
    if (commands)
      AppCommandRouter.registerNamespace(name, async (...command) => (await commands())(...command));
  AppCommandRouter.connectNavigation((path) => leavePopups(history.unsaved, () => history.push(path)));
  for (const task of rootTasks) store.runTask(task);
  store.addModules(deviceModules);
  return store;
};
