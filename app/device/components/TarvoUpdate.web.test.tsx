import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { kiosk } from "../../platform/kiosk";
import { featureTogglesReducer, setFeatureToggle } from "../../state/featureToggles";
import { emptyPlace } from "../../testing/place";
import { useCheckisTarvo } from "../kiosk/useCheckisTarvo";
import { TarvoUpdateContainer } from "./TarvoUpdateContainer";

const root = emptyPlace();

/** Shows a text when the device is known to be a kiosk tablet, on which the container waits, too. */
const Tablet = () => useCheckisTarvo() && "A kiosk";

test("a tablet with an old launcher asks for the permission to renew it", async () => {
  Object.assign(kiosk, { isSupported: true });
  vi.spyOn(kiosk, "isPresent").mockResolvedValue(true);
  vi.spyOn(kiosk, "getLauncherVersion").mockResolvedValue({ name: "2.1.0", code: 21 });
  const openSettings = vi.spyOn(kiosk, "openInstallSettings");
  const store = configureStore({ reducer: combineReducers({ featureToggles: featureTogglesReducer }) });
  root.render(
    <Provider store={store}>
      <PromisePortal.Provider>
        <TarvoUpdateContainer />
        <Tablet />
      </PromisePortal.Provider>
    </Provider>,
  );
  await expect.element(page.getByText("A kiosk")).toBeVisible();
  const title = page.getByText("Kevra Label Printer Update");
  expect(title.elements()).toHaveLength(0);
  store.dispatch(setFeatureToggle("MOBILE_TARVO_LAUNCHER_UPDATE", true));
  await expect.element(title).toBeVisible();
  await expect.element(page.getByText("Not Granted")).toBeVisible();
  await page.getByRole("button", { name: "Grant Permission" }).click();
  expect(openSettings).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(title.elements()).toHaveLength(0));
});
