import { expect, test } from "vitest";
import { now, nowInSeconds } from "../../core/time";
import { testAppState } from "../../platform/appState/index.node";
import { driveClock } from "../../testing/clock";
import { openStore } from "../../testing/store";
import { logbookReducer, resetLogbookFilter, selectLogbookFilter } from "../state/logbook";
import { keepLogbookRangeCurrent } from "./keepRangeCurrent";

const time = driveClock();

test("a note that is written just after midnight lies in the range, also once the filter is taken away", async () => {
  const store = openStore({ logbook: logbookReducer });
  store.runTask(keepLogbookRangeCurrent);
  const getEnd = () => selectLogbookFilter(store.state).logbookDateRange[1];
  await time.advance(now().endOf("day").diff(now()) + 1000);
  expect(getEnd()).toBeGreaterThan(nowInSeconds());
  store.dispatch(resetLogbookFilter());
  expect(getEnd()).toBeGreaterThan(nowInSeconds());

  // No timer runs while the device sleeps.
  time.set(now().add(1, "day").valueOf());
  testAppState.set("active");
  await time.advance(0);
  expect(getEnd()).toBeGreaterThan(nowInSeconds());
});
