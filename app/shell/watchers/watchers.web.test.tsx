import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { DeviceAccessLists } from "../../database/entities/company";
import { deviceAuthResponse, DeviceMode } from "../../state/auth/deviceAuth";
import { updateListsSetting } from "../../state/settings/deviceSettings";
import { updateStorageInfo } from "../../state/system";
import { emptyPlace } from "../../testing/place";
import { rootReducers } from "../store/rootReducers";
import { GeolocationManagementContainer } from "./GeolocationManagementContainer";
import { SystemManagementContainer } from "./SystemManagementContainer";

const { watch, stop } = vi.hoisted(() => ({ watch: vi.fn(), stop: vi.fn() }));
vi.mock("../../platform/position", () => ({ position: { watch } }));

const createStore = () => configureStore({ reducer: combineReducers(rootReducers) });
let store: ReturnType<typeof createStore>;
const root = emptyPlace();
beforeEach(() => {
  watch.mockReset().mockReturnValue(stop);
  store = createStore();
  root.render(
    <Provider store={store}>
      <PromisePortal.Provider>
        <SystemManagementContainer />
        <GeolocationManagementContainer />
      </PromisePortal.Provider>
    </Provider>,
  );
});

const GIGABYTE = 1024 ** 3;

test("warns once of little storage", async () => {
  const warning = page.getByText("Low system storage");
  const measure = (available: number) =>
    store.dispatch(updateStorageInfo({ available, total: GIGABYTE * 64 }));
  measure(0);
  measure(GIGABYTE);
  await expect.element(warning).not.toBeInTheDocument();
  measure(GIGABYTE - 1);
  await page.getByRole("button", { name: "Dismiss" }).click();
  measure(GIGABYTE - 2);
  await expect.element(warning).not.toBeInTheDocument();
});

test("follows a person's own device only while its company keeps the lists to the location", async () => {
  const limit = (access: (typeof DeviceAccessLists)[keyof typeof DeviceAccessLists]) =>
    store.dispatch(updateListsSetting("deviceAccessLists", access));
  limit(DeviceAccessLists.AccessWithGeofence);
  expect(watch).not.toHaveBeenCalled();
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  await vi.waitFor(() => expect(watch).toHaveBeenCalledOnce());
  const [report] = watch.mock.calls[0] as [(position: object) => void];
  report({ latitude: 1, longitude: 2, accuracy: 3 });
  expect(store.getState().system.geolocation).toEqual({ latitude: 1, longitude: 2, accuracy: 3 });
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Shared }));
  await new Promise(requestAnimationFrame);
  expect(stop).not.toHaveBeenCalled();
  limit(DeviceAccessLists.NoAccess);
  await vi.waitFor(() => expect(stop).toHaveBeenCalledOnce());
});
