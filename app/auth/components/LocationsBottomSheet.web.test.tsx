import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { connectStore } from "../../core/store/bridge";
import { createHistory, Router } from "../../router";
import { deviceAuthReducer, deviceAuthResponse } from "../../state/auth/deviceAuth";
import {
  storedLocationsReducer,
  storeLocations,
  switchToLocation,
  updateLocations,
} from "../../state/auth/storedLocations";
import { syncInfoReducer, syncManual, updateSyncItem } from "../../state/syncInfo";
import { emptyPlace } from "../../testing/place";
import { LocationsBottomSheet } from "./LocationsBottomSheet";

const { sendLastChanges, checkHasUnsentAt } = vi.hoisted(() => ({
  sendLastChanges: vi.fn<() => Promise<boolean>>(),
  checkHasUnsentAt: vi.fn<(locationId: string) => Promise<boolean>>(),
}));
vi.mock("../../sync/sendLastChanges", () => ({ sendLastChanges }));
vi.mock("../../sync/unsent", () => ({ checkHasUnsentAt }));

const location = (number: number) => ({
  locationId: String(number),
  locationName: `Store ${number}`,
  companyId: "company",
  companyName: "Company",
  deviceId: "device",
  deviceKey: "key",
  customDomain: number === 5 ? "http://localhost" : null,
  // The third location was never opened.
  accessTimestamp: number === 3 ? undefined : number,
});

const root = emptyPlace();
let store: ReturnType<typeof createStore>;
let history: ReturnType<typeof createHistory>;

const createStore = () =>
  configureStore({
    reducer: combineReducers({
      deviceAuth: deviceAuthReducer,
      storedLocations: storedLocationsReducer,
      syncInfo: syncInfoReducer,
    }),
  });

beforeEach(() => {
  store = createStore();
  connectStore({ ...store, onAction: () => () => {} });
  checkHasUnsentAt.mockResolvedValue(false);
  history = createHistory();
  vi.spyOn(store, "dispatch");
  store.dispatch(storeLocations([1, 2, 3, 4, 5, 6, 7, 8].map(location)));
  store.dispatch(deviceAuthResponse({ locationId: "8", locationName: "Store 8" }));
  root.render(
    <Provider store={store}>
      <Router history={history}>
        <PromisePortal.Provider>{null}</PromisePortal.Provider>
      </Router>
    </Provider>,
  );
});

const button = (name: string | RegExp) => page.getByRole("button", { name });
const show = async () => {
  PromisePortal.showPortal(LocationsBottomSheet);
  await expect.element(page.getByText("Store 8")).toBeVisible();
};

test("offers the locations used last, and all of them behind a search", async () => {
  await show();
  const names = page.getByRole("dialog").getByRole("button", { name: /^Store/ });
  /** Leaves out the text of icons, which consists of no letters. */
  const shown = () => names.elements().map((row) => row.textContent.replace(/^\W+/, ""));
  await expect.poll(shown).toEqual(["Store 7", "Store 6", "Store 5Local", "Store 4", "Store 2", "Store 1"]);
  await button("Store 4").click();
  await expect.poll(() => store.dispatch).toHaveBeenCalledWith(switchToLocation("4"));

  await button("See all 8 locations").click();
  await button("Search").click();
  await page.getByRole("searchbox").fill(" store 3 ");
  await button("Store 3").click();
  await expect.poll(() => store.dispatch).toHaveBeenCalledWith(switchToLocation("3"));
});

test("says what is not sent yet, here and elsewhere, before another location opens", async () => {
  checkHasUnsentAt.mockImplementation(async (id) => id === "8" || id === "5");
  sendLastChanges.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  await show();
  await expect.element(button(/Store 5.*Waiting to be sent/)).toBeVisible();
  await button("Store 4").click();
  await expect.element(page.getByText(/^What was entered at Store 8 waits/)).toBeVisible();
  await button("Cancel").click();
  expect(store.dispatch).not.toHaveBeenCalledWith(switchToLocation("4"));
  await button("Store 4").click();
  await expect.poll(() => store.dispatch).toHaveBeenCalledWith(switchToLocation("4"));
});

test("asks about what somebody begins while the rest is sent, before it would be lost", async () => {
  checkHasUnsentAt.mockImplementation(async (id) => id === "8");
  const mayLose = vi.fn(async () => false);
  let end = () => {};
  sendLastChanges
    .mockImplementationOnce(async () => {
      end = history.unsaved.hold(mayLose);
      return true;
    })
    .mockResolvedValueOnce(true);
  await show();
  await button("Store 4").click();
  await expect.poll(() => mayLose).toHaveBeenCalledOnce();
  end();
  expect(store.dispatch).not.toHaveBeenCalledWith(switchToLocation("4"));
  await button("Store 4").click();
  await expect.poll(() => store.dispatch).toHaveBeenCalledWith(switchToLocation("4"));
});

test("syncs, and says so where there is no connection", async () => {
  await show();
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await button("Sync Now").click();
  await expect.element(page.getByText(/^The device is offline./)).toBeVisible();
  expect(store.dispatch).not.toHaveBeenCalledWith(syncManual());
  await button("OK").click();

  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  vi.mocked(store.dispatch).mockClear();
  await button("Sync Now").click();
  expect(vi.mocked(store.dispatch).mock.calls).toEqual([[syncManual()], [updateLocations()]]);
});
