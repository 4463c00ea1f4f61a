import type { Action, Middleware } from "redux";
import { AppCommandRouter } from "../../core/application/AppCommandRouter";
import { connectStore } from "../../core/store/bridge";
import { type DynamicStore, createDynamicStore } from "../../core/store/dynamicStore";
import { createListeners } from "../../platform/listeners";
import { type History, locationChanged } from "../../router";
import { routerMiddleware } from "../../router/state";
import { areas } from "../areas";
import { DeviceModule } from "./areaTasks";
import { rootReducers } from "./rootReducers";
import { rootTasks } from "./rootTasks";
import { handleUncaughtSagaException } from "./uncaughtError";

/** The application's one store. Its root tasks run from here on, before anything is drawn. */
export const configureStore = (history: History): DynamicStore => {
  const actions = createListeners<Action>();
  const tellListeners: Middleware = () => (next) => (action) => {
    const result = next(action);
    actions.tell(action as Action);
    return result;
  };

  const store = createDynamicStore({
    reducers: rootReducers,
    middleware: [routerMiddleware(history), tellListeners],
    onUncaughtError: handleUncaughtSagaException,
  });
  history.listen((location, kind) => void store.dispatch(locationChanged(location, kind)));
  connectStore({
    getState: () => store.getState(),
    dispatch: (action) => store.dispatch(action),
    onAction: actions.add,
  });
  for (const { name, commands } of areas)
    if (commands)
      AppCommandRouter.registerNamespace(name, async (...command) => (await commands())(...command));
  AppCommandRouter.connectNavigation(history.push);
  for (const task of rootTasks) store.runTask(task);
  store.addModules([DeviceModule]);
  return store;
};
