import type { Page } from "playwright-core";
import type { ExpectStatic } from "vitest";
import type { LocalServer } from "./localServer";

export const TIME_BETWEEN_VALUES = 500;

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
