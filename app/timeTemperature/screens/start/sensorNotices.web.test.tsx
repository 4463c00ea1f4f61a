/*
 * Checks in a browser both ways out of the notice for an unknown sensor: cancelling keeps the
 * path, and the action leads to the sensors screen.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { Button, usePromisePortal } from "../../../components";
import { drawScreen } from "../../../testing/screen";
import { SensorNotFoundModal } from "./sensorNotices";

/**
 * Opens the notice through the portal without a camera, as the selector does after a failed scan.
 */
const Scanner = () => {
  const { showPortal } = usePromisePortal();
  return <Button onPress={() => showPortal(SensorNotFoundModal)}>Scan</Button>;
};

test("whoever scans an unknown sensor can go where it is added, or stay", async () => {
  const { history } = drawScreen(<Scanner />, { path: "/start" }).store;
  const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
  await press("Scan");
  await press("Cancel");
  expect(history.location.pathname).toBe("/start");
  await press("Scan");
  await press("Go to sensors");
  expect(history.location.pathname).toBe("/sensors");
  // The notice has to go along with the navigation, or it would cover the screen it leads to.
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
