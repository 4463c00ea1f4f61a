import {
  type Middleware,
  type Reducer,
  type Store,
  type UnknownAction,
  applyMiddleware,
  legacy_createStore as createStore,
} from "redux";
import createSagaMiddleware, { type Saga, type Task } from "redux-saga";
import { runModuleTasks, type Tasks } from "./moduleTasks";
import type { State } from "./state";

export type ReducerMap = { readonly [Name in keyof State]?: Reducer<Exclude<State[Name], undefined>> };

/** Slices and tasks that exist while screens need them. */
export interface StoreModule {
  /** Unique; by convention it ends in "-module". */
  readonly id: string;
  readonly reducerMap?: ReducerMap;
  /** Run as long as the module is there, also those whose code comes later: see `runModuleTasks`. */
  readonly tasks?: Tasks | (() => Promise<Tasks>);
  /** Stays for the rest of the run once it was loaded. */
  readonly retained?: boolean;
}

export interface DynamicStore extends Store<State> {
  readonly runTask: (saga: Saga) => Task;
  /** Adds what is not there yet. The result takes each module away again when nobody else holds it. */
  readonly addModules: (modules: readonly StoreModule[]) => () => void;
  /** Holds all modules that are there now, in the same way. */
  readonly holdModules: () => () => void;
}

interface Settings {
  readonly reducers: ReducerMap;
  readonly middleware: readonly Middleware[];
  readonly onUncaughtError: (error: Error, info: { readonly sagaStack: string }) => void;
}

const combine =
  (slices: ReadonlyMap<string, Reducer>) =>
  (
    state: Readonly<Record<string, unknown>> = {},
    action: UnknownAction,
  ): Readonly<Record<string, unknown>> => {
    let changed = Object.keys(state).length !== slices.size;
    const next: Record<string, unknown> = {};
    for (const [key, reduce] of slices) {
      next[key] = reduce(state[key], action);
      changed ||= next[key] !== state[key];
    }
    return changed ? next : state;
  };

/** A store whose slices and tasks can come and go. */
export const createDynamicStore = ({ reducers, middleware, onUncaughtError }: Settings): DynamicStore => {
  const sagas = createSagaMiddleware({ onError: onUncaughtError });
  const slices = new Map(Object.entries(reducers));
  // Modules that are not loaded leave gaps, which only their own screens and tasks would meet.
  const reduce = combine(slices) as unknown as Reducer<State>;
  const store = createStore(reduce, applyMiddleware(sagas, ...middleware));
  const slicesChanged = (): void => void store.dispatch({ type: "SLICES_CHANGED" });

  const loaded = new Map<
    string,
    { readonly module: StoreModule; holders: number; readonly running: Task | undefined }
  >();

  const add = (module: StoreModule): void => {
    const { id, reducerMap, tasks } = module;
    const known = loaded.get(id);
    if (known) {
      known.holders += 1;
      return;
    }
    for (const [key, reducer] of Object.entries(reducerMap ?? {})) slices.set(key, reducer);
    if (reducerMap) slicesChanged();
    const running = tasks && sagas.run(runModuleTasks, store, id, tasks);
    loaded.set(id, { module, holders: 1, running });
  };

  const remove = ({ id, reducerMap, retained = false }: StoreModule): void => {
    const module = loaded.get(id);
    if (!module) return;
    module.holders -= 1;
    if (module.holders > 0 || retained) return;
    loaded.delete(id);
    module.running?.cancel();
    for (const key of Object.keys(reducerMap ?? {})) slices.delete(key);
    if (reducerMap) slicesChanged();
  };

  const addModules = (modules: readonly StoreModule[]) => {
    for (const module of modules) add(module);
    return () => {
      for (const module of modules) remove(module);
    };
  };
  return {
    ...store,
    runTask: (saga) => sagas.run(saga),
    addModules,
    holdModules: () => addModules([...loaded.values()].map(({ module }) => module)),
  };
};
