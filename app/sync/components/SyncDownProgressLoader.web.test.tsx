/*
 * Mounts the loader with the real syncInfo reducer and a router, then plays one start: nothing
 * shown, covered, downloading, released to the route.
 */
import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { Provider } from "react-redux";
import { expect, it } from "vitest";
import { createHistory, Router } from "../../router";
import { setSyncDownScreenState, syncInfoReducer, syncManual, updateSyncItems } from "../../state/syncInfo";
import { SyncDownProgressLoader } from "./SyncDownProgressLoader";

it("asks for a sync, and holds the person back until one has come down when it is told to", () => {
  const types: string[] = [];
  const store = configureStore({
    reducer: combineReducers({
      syncInfo: syncInfoReducer,
      // A reducer that serves as a recorder: it notes the type of each action and keeps no state.
      // Redux's own opening actions are noted too, hence toContain below.
      types: (_state: null = null, { type }: { type: string }) => (types.push(type), null),
    }),
  });
  const history = createHistory();
  history.startAt("/home");
  const stage = document.createElement("div");
  const root = createRoot(stage);
  // flushSync makes React finish its work before the next line looks at the result.
  flushSync(() =>
    root.render(
      <Provider store={store}>
        <Router history={history}>
          <SyncDownProgressLoader />
        </Router>
      </Provider>,
    ),
  );
  expect(types).toContain(syncManual.type);
  expect(stage.textContent).toBe("");

  flushSync(() => store.dispatch(setSyncDownScreenState(true, "/lists")));
  expect(stage.textContent).toBe("Sync in progress");
  flushSync(() => store.dispatch(updateSyncItems({ syncingDown: true })));
  // While rows are still coming, the route must not change yet.
  expect(history.location.pathname).toBe("/home");
  flushSync(() => store.dispatch(updateSyncItems({ syncingDown: false })));
  expect([history.location.pathname, stage.textContent]).toEqual(["/lists", ""]);
  root.unmount();
});
