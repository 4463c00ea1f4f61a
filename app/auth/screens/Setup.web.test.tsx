import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { PromisePortal } from "../../components";
import { DEVICE_CONFIRMED, DEVICE_WAITING_FOR_APPROVAL, INVALID_AUTH_CODE } from "../../core/constants";
import { STORAGE_KEY } from "../../core/storageKeys";
import { HttpError } from "../../http/httpClient";
import { keyValue } from "../../platform/keyValue";
import { kiosk } from "../../platform/kiosk";
import { sqlite } from "../../platform/sqlite";
import { Router, createHistory } from "../../router";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import {
  checkDeviceApproval,
  type DeviceMode,
  deviceAuthReducer,
  deviceAuthResponse,
  downloadApprove,
  selectDeviceConfiguration,
} from "../../state/auth/deviceAuth";
import {
  type LocationCredentials,
  storedLocationsReducer,
  storeLocations,
  switchToLocation,
} from "../../state/auth/storedLocations";
import {
  setStartupError,
  setStartupLoading,
  setStartupStep,
  startup,
  startupReducer,
} from "../../state/startup";
import { syncInfoReducer, updateSyncItem, updateSyncItems } from "../../state/syncInfo";
import { emptyPlace } from "../../testing/place";
import {
  locationAccessReducer,
  type PersonalAuthInfo,
  setLocationAccess,
  setPersonalAccess,
} from "../state/locationAccess";
import Setup from "./Setup";

/** Firefox asks people whether a page may store data for good. */
vi.hoisted(() =>
  Object.defineProperty(Navigator.prototype, "userAgent", { get: () => "Gecko/20100101 Firefox/153.0" }),
);

const root = emptyPlace();
let store: ReturnType<typeof createStore>;
let history: ReturnType<typeof createHistory>;

const createStore = () =>
  configureStore({
    reducer: combineReducers({
      deviceAuth: deviceAuthReducer,
      locationAccess: locationAccessReducer,
      startup: startupReducer,
      storedLocations: storedLocationsReducer,
      syncInfo: syncInfoReducer,
    }),
    middleware: (defaults) => defaults({ serializableCheck: false }),
  });

beforeEach(() => {
  store = createStore();
  vi.spyOn(store, "dispatch");
  history = createHistory();
  history.startAt(SETUP_ROUTES.INTRODUCTION);
  root.render(
    <Provider store={store}>
      <Router history={history}>
        <PromisePortal.Provider>
          <Setup />
        </PromisePortal.Provider>
      </Router>
    </Provider>,
  );
});
afterEach(() => {
  vi.restoreAllMocks();
});

const button = (name: string) => page.getByRole("button", { name });

test("leads from the intro to the download, with words for all that can go wrong", async () => {
  await button("Connect to a location").click();
  await button("Enter the location code").click();
  await page.getByRole("textbox", { name: "Location code" }).fill(" HARBOUR ");
  await userEvent.keyboard("{Enter}");
  expect(store.dispatch).toHaveBeenCalledWith(selectDeviceConfiguration("SHARED", "HARBOUR"));

  store.dispatch(setStartupLoading(true));
  await expect.element(page.getByRole("heading", { name: "Connecting" })).toBeVisible();
  store.dispatch(setStartupLoading(false));
  history.push(SETUP_ROUTES.QR_CODE_INVALID);
  await expect.element(page.getByRole("alert").getByText(/The code is not right/)).toBeVisible();
  await expect.element(page.getByRole("textbox")).toHaveValue(" HARBOUR ");

  store.dispatch(setStartupError(new HttpError("Network Error", { method: "post", url: "" })));
  await expect.element(page.getByRole("alert").getByText(/There was a network error/)).toBeVisible();
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(page.getByRole("heading", { name: "Check your connection." })).toBeVisible();
  expect(button("Go back").elements()).toEqual([]);
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));

  store.dispatch(setStartupError(null));
  store.dispatch(
    deviceAuthResponse({ statusCode: DEVICE_WAITING_FOR_APPROVAL, locationName: "Harbour Street" }),
  );
  await button("Check again").click();
  expect(store.dispatch).toHaveBeenCalledWith(checkDeviceApproval());
  // After the code was sent, leaving the screen loses nothing.
  expect(history.unsaved.isThere()).toBe(false);

  store.dispatch(deviceAuthResponse({ statusCode: DEVICE_CONFIRMED }));
  store.dispatch(setStartupStep("DEVICE_AUTH_COMPLETE"));
  await expect.element(page.getByRole("heading", { name: "Connecting" })).toBeVisible();
  history.startAt(SETUP_ROUTES.INITIAL_DOWNLOAD);
  await button("Start download").click();
  expect(store.dispatch).toHaveBeenCalledWith(downloadApprove());
});

test("a browser asks whether the data may stay when the download begins, and not before", async () => {
  const ask = vi.spyOn(navigator.storage, "persist").mockResolvedValue(false);
  await sqlite.list();
  history.startAt(SETUP_ROUTES.INITIAL_DOWNLOAD);
  await expect.element(button("Start download")).toBeVisible();
  expect(ask).not.toHaveBeenCalled();
  await button("Start download").click();
  expect(ask).toHaveBeenCalledOnce();
});

test("refuses a sign-in only once it was sent, whatever was refused before", async () => {
  store.dispatch(deviceAuthResponse({ statusCode: INVALID_AUTH_CODE }));
  await button("Sign In").click();
  await page.getByRole("textbox", { name: "Email address" }).fill("maria@example.com");
  const password = page.getByRole("textbox", { name: "Password" });
  await expect.element(password).toHaveAttribute("autocomplete", "current-password");
  await password.fill("guess");
  expect(page.getByRole("alert").query()).toBeNull();
  await userEvent.keyboard("{Enter}");
  await expect
    .element(page.getByRole("alert").getByText("Invalid email and password combination."))
    .toBeVisible();
});

test.each([
  ["REQUIRE_CREDENTIALS", "Email address"],
  ["REQUIRE_MANUAL_LOCATION_CODE", "Location code"],
] as const)("asks nobody who goes back from %s while the server is asked", async (step, field) => {
  history.startAt(SETUP_ROUTES[step]);
  await page.getByRole("textbox", { name: field }).fill("maria");
  store.dispatch(setStartupLoading(true));
  await expect.element(page.getByRole("textbox")).not.toBeInTheDocument();
  await button("Go back").click();
  expect(store.dispatch).toHaveBeenCalledWith(startup());
});

test("tells who forgot a password only of what was sent", async () => {
  const fetch = vi.spyOn(globalThis, "fetch").mockResolvedValue(new Response(null, { status: 503 }));
  await button("Sign In").click();
  const email = page.getByRole("textbox", { name: "Email address" });
  await email.fill("maria@example.com");
  await button("Forgot password?").click();
  await button("Go back").click();
  await button("Go back").click();
  await button("Keep editing").click();
  await expect.element(email).toHaveValue("maria@example.com");
  await button("Forgot password?").click();
  await button("Reset password").click();
  await expect.element(page.getByRole("alert").getByText(/There was a Kevra server error/)).toBeVisible();
  // The screen doesn't tell that there is no account with this address.
  fetch.mockResolvedValue(new Response(null, { status: 404 }));
  await button("Reset password").click();
  await expect.element(page.getByRole("heading", { name: "Check your inbox." })).toBeVisible();
});

const EMPLOYEE = { companyId: "harbor", grants: { harbor: {} } };
test.each<[string, readonly DeviceMode[], PersonalAuthInfo, isShared?: boolean]>([
  [
    "an administrator",
    ["SHARED", "PERSONAL"],
    { companyId: "harbor", grants: { harbor: { isAdmin: true } } },
  ],
  ["somebody whose rights are unknown", ["SHARED", "PERSONAL"], {}],
  ["somebody else", ["EMPLOYEE"], EMPLOYEE],
  ["somebody else, if it is a shared one already,", ["SHARED", "EMPLOYEE"], EMPLOYEE, true],
])("%s can set up the device as %j", async (_who, modes, rights, isShared) => {
  if (isShared) store.dispatch(storeLocations([{ locationName: "Store 1" } as LocationCredentials]));
  const locations = ["Store 10", "Store 9"].map((name) => ({
    locationName: name,
    authCode: `code of ${name}`,
  }));
  store.dispatch(setLocationAccess([{ locations }]));
  store.dispatch(setPersonalAccess({ authInfo: { user: { id: "maria" }, ...rights } }));
  history.startAt(SETUP_ROUTES.CHOOSE_LOCATION_AUTH_CODE);
  await expect.element(button("Continue")).toBeDisabled();
  await button("Choose a location").click();
  await page.getByRole("radio", { name: "Store 9" }).click();
  const uses = page.getByRole("radiogroup", { name: "Use of the device" }).getByRole("radio");
  await expect.element(uses.first()).toBeChecked();
  expect(uses.elements()).toHaveLength(modes.length);
  for (const [at, mode] of modes.entries()) {
    if (at > 0) await uses.nth(at).click();
    await button("Continue").click();
    expect(store.dispatch).toHaveBeenLastCalledWith(
      selectDeviceConfiguration(mode, "code of Store 9", "maria"),
    );
  }
});

test("shows on a kiosk tablet what runs on it, and asks the launcher for something newer", async () => {
  vi.spyOn(kiosk, "isPresent").mockResolvedValue(true);
  vi.spyOn(kiosk, "getLauncherVersion").mockResolvedValue({ name: "3.4.0", code: 340 });
  const update = vi.spyOn(kiosk, "updateCheckViaLauncher");
  history.startAt(SETUP_ROUTES.CONNECT_TO_LOCATION);
  await button("Go back").click();
  await expect.element(button("Launcher version")).toHaveTextContent("3.4.0 (340)");
  await button("Kevra version").click();
  expect(update).toHaveBeenCalledWith("kevra");
});

test("deletes everything only after a word, and with a connection", async () => {
  history.startAt(SETUP_ROUTES.DEVICE_DELETED);
  await button("Delete Data").click();
  const field = page.getByRole("textbox", { name: "Confirmation Input" });
  await field.fill("confirmed");
  await expect.element(button("Delete all data")).toBeDisabled();
  await field.fill(" Confirm ");
  await expect.element(button("Delete all data")).toBeEnabled();
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(button("Delete all data")).toBeDisabled();
  await expect.element(page.getByText("Internet connection is required to reset the app.")).toBeVisible();
});

test.each([
  ["OWNER_LEFT", "Device Deactivated.", []],
  [
    "STARTUP_FAILED",
    "Kevra could not start",
    [/Call support/, /Download.*again/, /Try again/, /View details/],
  ],
] as const)(
  "leads from a location with %s to the others, where there are any",
  async (route, title, buttons) => {
    const harbor = { locationId: "harbor", locationName: "Harborside Kitchen" } as LocationCredentials;
    const mill = { locationId: "mill", locationName: "Old Mill Kitchen" } as LocationCredentials;
    store.dispatch(deviceAuthResponse(harbor));
    store.dispatch(storeLocations([harbor]));
    history.startAt(SETUP_ROUTES[route]);
    await expect.element(page.getByRole("heading", { name: title })).toBeVisible();
    const texts = page
      .getByRole("button")
      .elements()
      .map(({ textContent }) => textContent);
    expect(texts).toEqual(buttons.map((text) => expect.stringMatching(text)));
    store.dispatch(storeLocations([harbor, mill]));
    // As when this location was opened for one of its work orders.
    await keyValue.set(STORAGE_KEY.WAIT_FOR_SYNC_DOWN_AFTER_START_UP, "true");
    await button("Go to another location").click();
    await button("Old Mill Kitchen").click();
    await expect.poll(() => store.dispatch).toHaveBeenCalledWith(switchToLocation("mill"));
    expect(await keyValue.get(STORAGE_KEY.WAIT_FOR_SYNC_DOWN_AFTER_START_UP)).toBeNull();
  },
);

test("tells a download that was cut off from a start that failed, and goes on with it by itself", async () => {
  history.startAt(SETUP_ROUTES.STARTUP_FAILED);
  store.dispatch(setStartupStep("INITIAL_SYNC"));
  store.dispatch(setStartupStep("STARTUP_FAILED"));
  await expect.element(page.getByRole("heading", { name: "The download did not finish" })).toBeVisible();
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(page.getByText(/The rest follows/)).toBeVisible();
  expect(store.dispatch).not.toHaveBeenCalledWith(startup());
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  await vi.waitFor(() => expect(store.dispatch).toHaveBeenCalledWith(startup()));
  store.dispatch(setStartupStep("STARTUP_FAILED"));
  await expect.element(page.getByRole("heading", { name: "Kevra could not start" })).toBeVisible();
});

test("shows how far the download is", async () => {
  history.startAt(SETUP_ROUTES.INITIAL_SYNC);
  const bar = page.getByRole("progressbar");
  await expect.element(bar).not.toHaveAttribute("aria-valuenow");
  store.dispatch(updateSyncItems({ initialSyncTotal: 3, initialSyncCompleted: 2 }));
  await expect.element(page.getByText("66%")).toBeVisible();
  await expect.element(bar).toHaveAttribute("aria-valuenow", "66");
  store.dispatch(updateSyncItems({ initialSyncTotal: 100, initialSyncCompleted: 29 }));
  await expect.element(page.getByText("29%")).toBeVisible();
  await expect.element(bar).toHaveAttribute("aria-valuenow", "29");
});
