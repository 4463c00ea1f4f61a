import { createAction } from "@reduxjs/toolkit";
import { afterFirstScreen } from "../../core/async/firstScreen";
import { createReducer } from "../../core/store/createReducer";
import type { StoreModule } from "../../core/store/dynamicStore";
import type { State } from "../../core/store/state";

/** What somebody still has to answer in the lists that the device shows. */
export interface AssignedItems {
  /** Of the person, as the database has it. */
  readonly id: string;
  readonly assignedItems: number;
  /** When the first of them is due, in unix seconds. */
  readonly dueTime: number | null;
}

interface DashboardStats {
  /** By the global id of the person. */
  readonly assignedItems: Readonly<Record<string, AssignedItems>>;
}

/** Whoever is not in it keeps what was found before. */
export const setAssignedItems = createAction<DashboardStats["assignedItems"]>("ASSIGNED_ITEMS");

const initialState: DashboardStats = { assignedItems: {} };

const dashboardStatsReducer = createReducer(initialState, (builder) =>
  builder.addCase(setAssignedItems, ({ assignedItems }, { payload }) => ({
    assignedItems: { ...assignedItems, ...payload },
  })),
);

export const DashboardStatsModule: StoreModule = {
  id: "dashboard-stats-module",
  reducerMap: { dashboardStats: dashboardStatsReducer },
  tasks: async () => {
    await afterFirstScreen();
    const { statisticsTask } = await import("../tasks/statistics");
    return { statisticsTask };
  },
};

declare module "../../core/store/state" {
  interface State {
    /** Only while the home screen is open. */
    readonly dashboardStats?: DashboardStats;
  }
}

export const selectAssignedItems = (state: State): DashboardStats["assignedItems"] =>
  (state.dashboardStats ?? initialState).assignedItems;
