import type { Saga } from "redux-saga";
import { put, take } from "typed-redux-saga";
import { describe, expect, it, vi } from "vitest";
import { type StoreModule, createDynamicStore } from "./dynamicStore";

declare module "./state" {
  interface State {
    readonly first: number;
    readonly second: number;
  }
}

const count = (state: number = 0, { type }: { type: string }) => (type === "COUNT" ? state + 1 : state);

const setUp = () => {
  const onUncaughtError = vi.fn();
  const store = createDynamicStore({ reducers: { first: count }, middleware: [], onUncaughtError });
  const heard: string[] = [];
  const module: StoreModule = {
    id: "second-module",
    reducerMap: { second: count },
    sagas: [
      function* () {
        while (true) heard.push((yield* take("COUNT")).type);
      },
    ],
  };
  return { store, module, heard, onUncaughtError };
};

describe("a store with modules", () => {
  it("keeps a module until its last holder has gone", () => {
    const { store, module, heard } = setUp();
    const leave = store.addModules([module]);
    store.dispatch({ type: "COUNT" });
    const leaveToo = store.addModules([module]);
    leave();
    store.dispatch({ type: "COUNT" });
    expect(store.getState()).toEqual({ first: 2, second: 2 });
    expect(heard).toHaveLength(2);

    leaveToo();
    store.dispatch({ type: "COUNT" });
    expect(store.getState()).toEqual({ first: 3 });
    expect(heard).toHaveLength(2);
  });

  it("never removes a retained module, nor starts it twice", () => {
    const { store, module, heard } = setUp();
    store.addModules([{ ...module, retained: true }])();
    store.addModules([{ ...module, retained: true }]);
    store.dispatch({ type: "COUNT" });
    expect(store.getState()).toEqual({ first: 1, second: 1 });
    expect(heard).toHaveLength(1);
  });

  it("lets a task whose code comes later hear all that was dispatched meanwhile, in order", async () => {
    const { store, onUncaughtError } = setUp();
    let arrive = (_saga: Saga): void => {};
    const code = new Promise<Saga>((resolve) => (arrive = resolve));
    const heard: unknown[] = [];
    const leave = store.addModules([{ id: "late-module", sagas: [], laterSagas: [() => code] }]);
    const say = (text: string) => ({ type: "SAY", text });
    store.runTask(function* () {
      yield* take("SAY");
      yield* put(say("an answer"));
    });
    store.dispatch(say("before"));
    arrive(function* () {
      yield* put(say("from itself"));
      while (true) heard.push((yield* take<ReturnType<typeof say>>("SAY")).text);
    });
    await new Promise(setImmediate);
    store.dispatch(say("after"));
    expect(heard).toEqual(["before", "an answer", "from itself", "after"]);
    leave();
    store.dispatch(say("gone"));
    expect(heard).toHaveLength(4);

    const error = new Error("broken");
    const fail: Saga = () => {
      throw error;
    };
    store.addModules([{ id: "broken-module", sagas: [], laterSagas: [async () => fail] }]);
    await vi.waitFor(() => expect(onUncaughtError).toHaveBeenCalledExactlyOnceWith(error, expect.anything()));
  });

  it("gives the same state for an action that nobody knows", () => {
    const { store } = setUp();
    const before = store.getState();
    store.dispatch({ type: "UNKNOWN" });
    expect(store.getState()).toBe(before);
  });

  it("tells of a task that failed, and the others go on", () => {
    const { store, module, heard, onUncaughtError } = setUp();
    store.addModules([module]);
    const error = new Error("broken");
    store.runTask(function* () {
      yield* take("COUNT");
      throw error;
    });
    store.dispatch({ type: "COUNT" });
    store.dispatch({ type: "COUNT" });
    expect(onUncaughtError).toHaveBeenCalledExactlyOnceWith(error, expect.anything());
    expect(heard).toHaveLength(2);
  });
});
