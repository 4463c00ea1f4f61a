import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { systemReducer, updateMemoryUsage } from "../../state/system";
import { emptyPlace } from "../../testing/place";
import { getRefreshInterval, MemoryUsageCard } from "./MemoryUsageCard";

const root = emptyPlace();

test("shows what is used now and what was before", async () => {
  const store = configureStore({ reducer: combineReducers({ system: systemReducer }) });
  root.render(
    <Provider store={store}>
      <MemoryUsageCard />
    </Provider>,
  );
  await expect.element(page.getByText("No memory usage data")).toBeVisible();
  for (const [timestamp, used] of [1000, 1100, 900, 1300, 1024].entries())
    store.dispatch(updateMemoryUsage({ max: null, used, total: 4096, available: 4096 - used, timestamp }));
  await expect.element(page.getByText("1024 MB / 4096 MB USED (25%)")).toBeVisible();
  await expect.poll(() => document.querySelector("path")?.getAttribute("d")?.split("L")).toHaveLength(33);
});

test("measures less often the longer it is open", () => {
  const minutes = [0, 1, 9.9, 10, 59, 60];
  expect(minutes.map((age) => getRefreshInterval(age * 60_000) / 1000)).toEqual([5, 30, 30, 300, 300, 600]);
});
