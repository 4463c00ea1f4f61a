/*
 * Checks that `syncRoot` sends nothing until the first screen is shown, and then carries out a
 * manual sync that was asked for earlier.
 */
import { expect, test, vi } from "vitest";
import { firstScreenIsShown } from "../core/async/firstScreen";
import { clock, testClock } from "../platform/clock/index.node";
import { syncManual } from "../state/syncInfo";
import { syncRoot } from "./onDemand";
import { startTestLocation } from "./testLocation.node";

test("nothing is exchanged before the first screen is there, and what was asked for meanwhile follows", async () => {
  testClock.takeOver(clock.now());
  const location = await startTestLocation();
  await location.download();
  const before = location.requests.sent.length;
  location.start(syncRoot);
  location.dispatch(syncManual());
  // Gives the started work a turn, so that a request sent too early would be counted.
  await new Promise(setImmediate);
  expect(location.requests.sent.length).toBe(before);
  firstScreenIsShown();
  await vi.waitFor(() => expect(location.state.syncInfo.syncingManually).toBe(true));
  await location.stop();
  testClock.release();
});
