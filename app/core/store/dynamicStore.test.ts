import type { UnknownAction } from "redux";
import { call, put, take } from "typed-redux-saga";
import { describe, expect, it, vi } from "vitest";
import { driveClock } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { pause } from "../async/pause";
import { RESTARTED } from "../async/restartable";
import { recentEntries } from "../logging";
import { type StoreModule, createDynamicStore } from "./dynamicStore";
import type { Tasks } from "./moduleTasks";

declare module "./state" {
  interface State {
    readonly first: number;
    readonly second: number;
  }
}

const count = (state: number = 0, { type }: { type: string }) => (type === "COUNT" ? state + 1 : state);

const time = driveClock();

const setUp = () => {
  const onUncaughtError = vi.fn();
  const store = createDynamicStore({ reducers: { first: count }, middleware: [], onUncaughtError });
  const heard: string[] = [];
  const tasks: Tasks = {
    *listener() {
      while (true) heard.push((yield* take("COUNT")).type);
    },
  };
  const module: StoreModule = { id: "second-module", reducerMap: { second: count }, tasks };
  return { store, module, tasks, heard, onUncaughtError };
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
    const { store } = setUp();
    const code = deferred<Tasks>();
    const tasks = vi.fn(() => code.promise).mockRejectedValueOnce(new Error("no network"));
    const heard: unknown[] = [];
    const leave = store.addModules([{ id: "late-module", tasks }]);
    const say = (text: string) => ({ type: "SAY", text });
    store.runTask(function* () {
      yield* take("SAY");
      yield* put(say("an answer"));
    });
    store.dispatch(say("before"));
    await time.advance(1000);
    expect(tasks).toHaveBeenCalledTimes(2);
    code.resolve({
      *listener() {
        yield* put(say("from itself"));
        while (true) heard.push((yield* take<ReturnType<typeof say>>("SAY")).text);
      },
    });
    await new Promise(setImmediate);
    store.dispatch(say("after"));
    expect(heard).toEqual(["before", "an answer", "from itself", "after"]);
    leave();
    store.dispatch(say("gone"));
    expect(heard).toHaveLength(4);
  });

  it("has a task that fails begin anew, which then hears what came meanwhile; its siblings go on", async () => {
    const { store, tasks, heard, onUncaughtError } = setUp();
    const served: string[] = [];
    let starts = 0;
    function* serve() {
      starts += 1;
      while (true) {
        const { meal } = yield* take<UnknownAction & { readonly meal: string }>("SERVE");
        if (meal === "spoilt") throw new Error(`No ${meal} food`);
        served.push(meal);
      }
    }
    const dispatch = (...meals: readonly string[]) =>
      meals.forEach((meal) => store.dispatch({ type: "SERVE", meal }));
    const leave = store.addModules([{ id: "meals-module", tasks: { ...tasks, serve } }]);
    dispatch("soup", "spoilt", "pie", "spoilt", "salad");
    store.dispatch({ type: "COUNT" });
    expect([served, heard]).toEqual([["soup"], ["COUNT"]]);
    await time.advance(1000);
    expect([served, starts]).toEqual([["soup", "pie"], 2]);
    await time.advance(1999);
    expect(starts).toBe(2);
    await time.advance(1);
    expect([served, starts]).toEqual([["soup", "pie", "salad"], 3]);
    const failures = recentEntries().filter(({ signature }) => signature === RESTARTED);
    expect(failures.slice(-2).map(({ fields }) => fields)).toMatchObject([
      { failingSaga: "serve", attempt: 1, errorMessage: "No spoilt food" },
      { failingSaga: "serve", attempt: 2 },
    ]);

    // Whoever leaves during the pause ends it.
    dispatch("spoilt");
    leave();
    await time.advance(60_000);
    expect([starts, onUncaughtError.mock.calls]).toEqual([3, []]);
  });

  it("waits ever longer for a task that keeps failing, up to a minute, and less again once it has run for a while", async () => {
    const { store } = setUp();
    const starts: number[] = [];
    const begin = time.now();
    function* fail() {
      starts.push((time.now() - begin) / 1000);
      yield* call(pause, starts.length === 9 ? 61_000 : 0);
      throw new Error("broken");
    }
    const leave = store.addModules([{ id: "broken-module", tasks: async () => ({ fail }) }]);
    await time.advance(400_000);
    leave();
    expect(starts).toEqual([0, 1, 3, 7, 15, 31, 63, 123, 183, 245, 247, 251, 259, 275, 307, 367]);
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
