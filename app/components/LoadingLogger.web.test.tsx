/*
 * Checks the logged durations by drawing the component at times that a mocked clock gives, then
 * reading the entries back from the log.
 */
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { expect, test, vi } from "vitest";
import { recentEntries } from "../core/logging";
import { clock } from "../platform/clock";
import { LoadingLogger } from "./LoadingLogger";

const written = () =>
  recentEntries()
    .filter(({ signature }) => signature === "LOADED")
    .map(({ fields }) => fields);

test("logs each loading that came to its end, with its own time", () => {
  const now = vi.spyOn(clock, "now");
  const root = createRoot(document.createElement("div"));
  const draw = (time: number, isLoading: boolean) => {
    // The time is set before the render, because the component reads the clock in its effect,
    // which flushSync runs before draw returns.
    now.mockReturnValue(time);
    flushSync(() =>
      root.render(
        <LoadingLogger
          isLoading={isLoading}
          loggerName="logSensors"
          signature="LOADED"
          additionalLogFields={{ view: "graph" }}
        />,
      ),
    );
  };
  // Nothing has begun yet, so this logs nothing. The next pairs give 2300 - 2000 = 300 and 5040 -
  // 5000 = 40. The loading begun at 6000 is unmounted before its end and leaves no entry.
  draw(1000, false);
  draw(2000, true);
  draw(2300, false);
  draw(5000, true);
  draw(5040, false);
  draw(6000, true);
  root.unmount();
  expect(written()).toEqual([
    { "%dt": 300, view: "graph" },
    { "%dt": 40, view: "graph" },
  ]);
});
