/*
 * Runs the `cloudPrinters` task in a real store with a fake clock and a fake query, and checks how
 * often it asks and what the store then holds. Requests are dispatched as actions, and time moves
 * only when a test advances it, so the pause of 30 seconds can be checked to the second.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { fetchQueryData } from "../../graphql/client/fetchQueryData";
import { fetchCloudPrinters } from "../../peripherals/state/printers";
import { rootReducers } from "../../shell/store/rootReducers";
import { setFeatureToggle } from "../../state/featureToggles";
import { updateSyncItem } from "../../state/syncInfo";
import { driveClock } from "../../testing/clock";
import { openStore, type TestStore } from "../../testing/store";
import { cloudPrinters } from "./cloudPrinters";

// Vitest lifts this above the imports, so the task itself gets the fake query.
vi.mock("../../graphql/client/fetchQueryData", () => ({ fetchQueryData: vi.fn() }));
const ask = vi.mocked(fetchQueryData);
const time = driveClock();
let store: TestStore;
const known = () => store.state.printers.cloudPrinters;
/**
 * Advancing by 0 lets pending promises settle without using up the pause.
 */
const request = async (count = 1) => {
  for (let at = 0; at < count; at++) store.dispatch(fetchCloudPrinters());
  await time.advance(0);
};

// The returned function runs after each test. Without it the endless task would go on listening.
beforeEach(() => {
  ask.mockReset().mockResolvedValue({ printers: [{ id: "P1" }] });
  store = openStore(rootReducers);
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  const task = store.runTask(cloudPrinters);
  return () => task.cancel();
});

test("other devices' printers are asked for at most every 30 seconds", async () => {
  // The first request is taken at once, and the other two shrink to one that waits. Three requests
  // thus give two queries, at 0 and at 30 seconds.
  await request(3);
  expect(known()).toEqual([{ id: "P1" }]);
  await time.advance(29_000);
  expect(ask).toHaveBeenCalledTimes(1);
  ask.mockResolvedValue({ printers: [] });
  await time.advance(1000);
  expect(ask).toHaveBeenCalledTimes(2);
  expect(known()).toEqual([]);
  // Nothing is left waiting, so time alone causes no query.
  await time.advance(60_000);
  expect(ask).toHaveBeenCalledTimes(2);
});

test("those that are known stay while nobody answers", async () => {
  await request();
  // A rejected query and an empty answer must both leave P1 in place. The 30 seconds let the
  // previous pause end, so each request is served at once: 1 + 2 queries.
  for (const fail of [() => ask.mockRejectedValue(new Error("no")), () => ask.mockResolvedValue(undefined)]) {
    fail();
    await time.advance(30_000);
    await request();
  }
  expect(ask).toHaveBeenCalledTimes(3);
  expect(known()).toEqual([{ id: "P1" }]);
});

test("without a connection it waits, and where the company wants none it does not ask", async () => {
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await request();
  expect(ask).not.toHaveBeenCalled();
  // The request made while offline isn't lost; it goes on as soon as there is a connection.
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  await time.advance(0);
  expect(ask).toHaveBeenCalledTimes(1);
  store.dispatch(setFeatureToggle("MOBILE_DISABLE_CLOUD_PRINTING", true));
  await time.advance(30_000);
  await request();
  expect(ask).toHaveBeenCalledTimes(1);
});
