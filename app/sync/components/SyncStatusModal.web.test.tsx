/*
 * Shows the status window in a browser, on a store with the real reducers but without the tasks
 * that do the syncing. The tests therefore dispatch what those tasks would report, and check the
 * texts that follow. Each test gets a new store and a newly opened window from beforeEach, while
 * the clock and the place on the page are shared.
 */
import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { nowInSeconds } from "../../core/time";
import { createHistory, Router } from "../../router";
import { deviceAuthReducer, deviceAuthResponse } from "../../state/auth/deviceAuth";
import {
  syncInfoReducer,
  syncManual,
  syncUpError,
  updateDirtyEventCount,
  updateServerStatus,
  updateSyncItem,
} from "../../state/syncInfo";
import { driveClock } from "../../testing/clock";
import { emptyPlace } from "../../testing/place";
import { addFilesToQueue as addDownloads, fileDownloadReducer } from "../state/fileDownload";
import { addFilesToQueue as addUploads, fileUploadReducer } from "../state/fileUpload";
import { SyncStatusModal } from "./SyncStatusModal";

// Vitest moves this call above the imports. That works because the function reads store only when
// the window opens, and beforeEach has set it by then. The count of 5 is what the last test looks
// for.
vi.mock("../unsent", () => ({ countChanges: async () => store.dispatch(updateDirtyEventCount(5)) }));

const time = driveClock();
const root = emptyPlace();
/**
 * Replaced before each test, so that no error or file from one test reaches the next.
 */
let store: ReturnType<typeof createStore>;

const createStore = () =>
  configureStore({
    reducer: combineReducers({
      deviceAuth: deviceAuthReducer,
      fileDownload: fileDownloadReducer,
      fileUpload: fileUploadReducer,
      syncInfo: syncInfoReducer,
    }),
    // Without these checks, actions may carry values that aren't plain, such as an Error, and the
    // thousand photos below aren't searched after each action.
    middleware: (defaults) => defaults({ serializableCheck: false, immutableCheck: false }),
  });

beforeEach(() => {
  store = createStore();
  // Has to come before rendering, as components take dispatch from the store when they render. The
  // spy still passes actions on to the real store.
  vi.spyOn(store, "dispatch");
  store.dispatch(deviceAuthResponse({ locationName: "Harbor Kitchen", locationId: "location" }));
  // 300 seconds ago, which the window shows as "5m ago".
  store.dispatch(updateSyncItem("lastSynced", nowInSeconds() - 300));
  root.render(
    <Provider store={store}>
      <Router history={createHistory()}>
        <div style={{ display: "flex", height: "100vh" }}>
          <PromisePortal.Provider>{null}</PromisePortal.Provider>
        </div>
      </Router>
    </Provider>,
  );
  PromisePortal.showPortal(SyncStatusModal);
});

const button = (name: string | RegExp) => page.getByRole("button", { name });

test("says how fresh the data is and whether it works, and asks for a sync", async () => {
  await expect.element(page.getByText("Synced 5m ago")).toBeVisible();
  await expect.element(page.getByText("Active")).toBeVisible();
  // An upload error alone is enough for the warning, although server and network are unchanged.
  store.dispatch(syncUpError(new Error("no")));
  await expect.element(page.getByText("Unable to connect.")).toBeVisible();

  await button("Sync Now").click();
  expect(store.dispatch).toHaveBeenCalledWith(syncManual());
  // No task answers syncManual here, so the test reports the running sync itself.
  store.dispatch(updateSyncItem("syncingManually", true));
  await expect.element(page.getByText("Syncing...")).toBeVisible();

  // Forgets the sync that was asked for above, or the last expectation of this test would fail.
  vi.mocked(store.dispatch).mockClear();
  store.dispatch(updateSyncItem("syncingManually", false));
  // Called without an error, it clears the earlier one. Only then can the server's status be the
  // sole cause of the next warning.
  store.dispatch(syncUpError());
  await expect.element(page.getByText("Active")).toBeVisible();
  store.dispatch(updateServerStatus("unreachable"));
  await expect.element(page.getByText("Unable to connect.")).toBeVisible();
  store.dispatch(updateServerStatus("reachable"));
  await expect.element(page.getByText("Active")).toBeVisible();
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(page.getByText("Unable to connect.")).toBeVisible();
  // With the network at "none", the same button must show the notice and ask for nothing.
  await button("Sync Now").click();
  await expect.element(page.getByText(/^The device is offline./)).toBeVisible();
  expect(store.dispatch).not.toHaveBeenCalledWith(syncManual());
});

test("a sync that has just ended is never ahead, and grows older while somebody looks on", async () => {
  // A server's clock may be a moment ahead.
  store.dispatch(updateSyncItem("lastSynced", nowInSeconds() + 1));
  // The time lies one second ahead, and useLastSync caps it at the present.
  await expect.element(page.getByText("Synced seconds ago")).toBeVisible();
  // Six minutes are 360 seconds. The sync was dated one second ahead, so it is now 359 seconds
  // old, which makes 5 full minutes.
  await time.advance(6 * 60_000);
  await expect.element(page.getByText("Synced 5m ago")).toBeVisible();
});

test("counts what waits, and lists it", async () => {
  // The match is exact because "Synced 5m ago" contains a 5 as well.
  await expect.element(page.getByText("5", { exact: true })).toBeVisible();
  store.dispatch(updateDirtyEventCount(0));
  await expect.element(page.getByText("5", { exact: true })).not.toBeInTheDocument();

  const photos = Array.from({ length: 1000 }, (_, at) => ({ id: `photo${at}`, fileExtension: "jpg" }));
  store.dispatch(addDownloads(photos));
  await button(/File Download: 99\+/).click();
  // The shown name is the id with the file extension. The first photo is checked because a
  // FlatList doesn't render all thousand rows at once.
  await expect.element(page.getByText("photo0.jpg")).toBeVisible();
  await button("Back").click();

  await button(/File Upload: 0/).click();
  await expect.element(page.getByText("Everything is up to date.")).toBeVisible();
  // Added while the list is open, which shows that it follows the store, and that a completed
  // upload is listed too.
  store.dispatch(addUploads([{ id: "sent", fileExtension: "jpg", status: "complete" }]));
  await expect.element(page.getByText("sent.jpg")).toBeVisible();
  await expect.element(page.getByRole("img", { name: "Done" })).toBeVisible();
  await button("Back").click();
  // The list is closed by now, so this is the button of the status window itself. The location's
  // name was its title and must go with it.
  await button("Done").click();
  await expect.element(page.getByText("Harbor Kitchen")).not.toBeInTheDocument();
});
