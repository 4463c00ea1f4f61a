/*
 * Adds the reducer for dashboard statistics to the store, along with a task whose code is imported
 * only once the wait for the first screen is over.
 */
import { afterFirstScreen } from "../../core/async/firstScreen";
import type { StoreModule } from "../../core/store/dynamicStore";
import { dashboardStatsReducer } from "./dashboardStats";

/** Loaded by the home screen. */
export const DashboardStatsModule: StoreModule = {
  id: "dashboard-stats-module",
  reducerMap: { dashboardStats: dashboardStatsReducer },
  tasks: async () => {
    await afterFirstScreen();
    const { statisticsTask } = await import("../tasks/statistics");
    return { statisticsTask };
  },
};
