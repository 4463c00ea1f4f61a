import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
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

export const dashboardStatsReducer = createReducer(initialState, (builder) =>
  builder.addCase(setAssignedItems, ({ assignedItems }, { payload }) => ({
    assignedItems: { ...assignedItems, ...payload },
  })),
);

declare module "../../core/store/state" {
  interface State {
    /** Only while the home screen is open. */
    readonly dashboardStats?: DashboardStats;
  }
}

export const selectAssignedItems = (state: State): DashboardStats["assignedItems"] =>
  (state.dashboardStats ?? initialState).assignedItems;
