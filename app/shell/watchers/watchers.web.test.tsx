/*
 * Mounts the two management containers in a browser page with a fresh store for each test and
 * drives them by dispatching actions. One test counts storage warnings in the log; the other
 * replaces the platform's position service with a mock and looks at when watching starts and
 * stops. Components react some time after a dispatch, so the tests wait for a frame or poll before
 * they judge what a component did.
 */
import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { flushSync } from "react-dom";
import { Provider } from "react-redux";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { recentEntries } from "../../core/logging";
import { DeviceAccessLists } from "../../database/entities/company";
import { deviceAuthResponse, DeviceMode } from "../../state/auth/deviceAuth";
import { updateListsSetting } from "../../state/settings/deviceSettings";
import { updateStorageInfo } from "../../state/system";
import { emptyPlace } from "../../testing/place";
import { rootReducers } from "../store/rootReducers";
import { GeolocationManagementContainer } from "./GeolocationManagementContainer";
import { SystemManagementContainer } from "./SystemManagementContainer";

/**
 * Hoisted, because `vi.mock` is moved above the imports and its factory needs these to exist by
 * then.
 */
const { watch, stop, permission } = vi.hoisted(() => ({
  watch: vi.fn(),
  stop: vi.fn(),
  permission: { tell: (_permission: string): void => {} },
}));
vi.mock("../../platform/position", () => ({
  position: {
    watch,
    // Keeps the listener in `permission.tell`, so that a test can announce a permission itself,
    // and returns an unsubscribe that does nothing.
    subscribePermission: (tell: (permission: string) => void) => ((permission.tell = tell), () => {}),
  },
}));

const createStore = () => configureStore({ reducer: combineReducers(rootReducers) });
let store: ReturnType<typeof createStore>;
const root = emptyPlace();
beforeEach(() => {
  watch.mockReset().mockReturnValue(stop);
  store = createStore();
  flushSync(() =>
    root.render(
      <Provider store={store}>
        <PromisePortal.Provider>
          <SystemManagementContainer />
          <GeolocationManagementContainer />
        </PromisePortal.Provider>
      </Provider>,
    ),
  );
});

/** Waits until components have seen the store's change. */
const isSeen = () => new Promise(requestAnimationFrame);

const GIGABYTE = 1024 ** 3;

test("warns once of little storage", async () => {
  /** Gives the number of warnings logged so far. */
  const measure = async (available: number) => {
    store.dispatch(updateStorageInfo({ available, total: GIGABYTE * 64 }));
    await isSeen();
    return recentEntries().filter(({ signature }) => signature === "LOW_STORAGE_WARNING").length;
  };
  // Measured in this order: 0 bytes gives no warning, exactly one gigabyte is still enough, and
  // one byte less warns. Below, another byte less adds no second warning, even after the first was
  // dismissed.
  expect([await measure(0), await measure(GIGABYTE), await measure(GIGABYTE - 1)]).toEqual([0, 0, 1]);
  await page.getByRole("button", { name: "Dismiss" }).click();
  expect(await measure(GIGABYTE - 2)).toBe(1);
  await expect.element(page.getByText("Low system storage")).not.toBeInTheDocument();
});

test("follows a person's own device only while its company keeps the lists to the location", async () => {
  const limit = (access: (typeof DeviceAccessLists)[keyof typeof DeviceAccessLists]) =>
    store.dispatch(updateListsSetting("deviceAccessLists", access));
  // The device is still in shared mode here, so the limit alone starts nothing.
  limit(DeviceAccessLists.AccessWithGeofence);
  await isSeen();
  expect(watch).not.toHaveBeenCalled();
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  await vi.waitFor(() => expect(watch).toHaveBeenCalledOnce());
  const [report] = watch.mock.calls[0] as [(position: object) => void];
  report({ latitude: 1, longitude: 2, accuracy: 3 });
  expect(store.getState().system.geolocation).toEqual({ latitude: 1, longitude: 2, accuracy: 3 });
  // Given for one visit only, which has ended.
  permission.tell("unasked");
  expect(store.getState().system.geolocation).toBeNull();
  // Turning the device into a shared one doesn't end a running watch; taking the lists' location
  // limit away does.
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Shared }));
  await isSeen();
  expect(stop).not.toHaveBeenCalled();
  limit(DeviceAccessLists.NoAccess);
  await vi.waitFor(() => expect(stop).toHaveBeenCalledOnce());
});
