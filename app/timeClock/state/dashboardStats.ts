import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";

/** The items that a person still has to answer in the lists on this device. */
export interface AssignedItems {
  /** The person's id in the database. */
  readonly id: string;
  readonly assignedItems: number;
  /** When the first item is due, in unix seconds. */
  readonly dueTime: number | null;
}

interface DashboardStats {
  /** By the person's global id. */
  readonly assignedItems: Readonly<Record<string, AssignedItems>>;
}

/** Replaces the figures of these people. Others keep theirs. */
export const setAssignedItems = createAction<DashboardStats["assignedItems"]>("ASSIGNED_ITEMS");

const initialState: DashboardStats = { assignedItems: {} };

export const dashboardStatsReducer = createReducer(initialState, (builder) =>
  builder.addCase(setAssignedItems, ({ assignedItems }, { payload }) => ({
    assignedItems: { ...assignedItems, ...payload },
  })),
);

declare module "../../core/store/state" {
  interface State {
    /** Missing unless the home screen is open. */
    readonly dashboardStats?: DashboardStats;
  }
}

export const selectAssignedItems = (state: State): DashboardStats["assignedItems"] =>
  (state.dashboardStats ?? initialState).assignedItems;
