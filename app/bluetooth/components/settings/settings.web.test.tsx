/*
 * Walks through the probe settings in a browser, finding things by role and visible name. The
 * first test changes values and checks both the text one page up and the preferences in the store.
 * The second signs out while a page is open and expects no dialog to remain.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { selectDevicePreferences } from "../../../state/settings/selectors";
import { drawScreen } from "../../../testing/screen";
import { probeManagerModules } from "../../modules";
import { toProbeSettings } from "./ProbeSettings";

/**
 * Clicks one after the other, since a later button may exist only once the page before it has
 * opened.
 */
const press = async (...names: readonly (string | RegExp)[]) => {
  for (const name of names) await page.getByRole("button", { name }).click();
};

test("people set when a reading counts, and see what they chose one page up", async () => {
  const { store } = drawScreen(null, { modules: probeManagerModules });
  const preferences = () => selectDevicePreferences(store.state).probe;
  // Not awaited, as the test has to go on and click while the page is open.
  void toProbeSettings();
  await page.getByRole("switch", { name: "Temperature has to change between items" }).click();
  await press("Probe Calibration", /^Temperature accuracy/);
  const values = page.getByRole("radio");
  await expect.element(values.first()).toHaveAccessibleName("< 0.1°");
  await expect.element(page.getByRole("radio", { name: "< 0.5°" })).toBeChecked();
  await page.getByRole("radio", { name: "< 0.7°" }).click();
  await expect.element(page.getByText("< 0.7 degrees")).toBeVisible();
  expect(preferences()).toMatchObject({
    stabilization: { sensitivity: 0.7 },
    recording: { minChangeEnabled: false },
  });
  await press("Thick tip");
  await expect.element(page.getByText("6 seconds")).toBeVisible();
  // "DONE" is in capitals because the page upper-cases its label.
  await press("DONE", "Summary screen duration");
  await expect.element(page.getByText(/^Only applies if temperature is NOT required/)).toBeVisible();
  // Without `exact` the name would also match longer labels such as "10 seconds".
  await page.getByRole("radio", { name: "0 seconds", exact: true }).click();
  // Zero is a real choice and has to arrive as 0, not as a missing value.
  await expect.poll(() => preferences().notifications.displayTime).toBe(0);
});

test("they close with the session of whoever may change them", async () => {
  const { signIn, signOut } = drawScreen(null, { modules: probeManagerModules });
  signIn();
  void toProbeSettings();
  await press("Probe Calibration", /^Time to stabilize/);
  await expect.element(page.getByRole("radio", { name: "3 seconds" })).toBeChecked();
  signOut();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
