import type { Page } from "playwright-core";
import type { ExpectStatic } from "vitest";
import { virtualProbes } from "../app/platform/virtualDevices";
import { bringBluetoothDevices } from "../server/demo/probes";
import type { LocalServer } from "./localServer";

export const TIME_BETWEEN_VALUES = 500;

/** On a slow machine another one would be taken in its place. */
export const leaveOneThermometer = async (server: LocalServer) => {
  for (const { model } of bringBluetoothDevices()) {
    const { deviceUuid } = model;
    if ("measures" in model && deviceUuid !== "virtual-thermometer")
      await server.post(`${virtualProbes}/set`, { deviceUuid, changes: { isOutOfReach: true } });
  }
};

/** One value of the probe after the other, until something is to be seen. */
export const measureUntil = (server: LocalServer, expect: ExpectStatic, isThere: () => Promise<boolean>) =>
  expect
    .poll(
      async () => {
        await server.pass(TIME_BETWEEN_VALUES);
        return isThere();
      },
      { interval: 1 },
    )
    .toBe(true);

/** A thermometer records by itself what it was seen to come into, so its values have to be there before. */
export const untilProbeIsOn = (server: LocalServer, expect: ExpectStatic, page: Page) =>
  measureUntil(server, expect, () => page.getByText("CA-Probe").isVisible());
