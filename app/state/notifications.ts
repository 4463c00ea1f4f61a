/*
 * Keeps a notification count for each area of the application, set by one action and read by one
 * selector.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";

/** `module` is an area of the application, such as "sensors". */
export const updateNotificationCount = createAction(
  "UPDATE_NOTIFICATION_COUNT",
  (module: string, count: number) => ({ payload: { module, count } }),
);

/** The number on the badge of each area. */
type NotificationsState = Readonly<Record<string, { readonly count: number }>>;

const initialState: NotificationsState = { sensors: { count: 0 } };

/**
 * The count replaces the old one and isn't added: 3 followed by 5 gives 5. An area without an
 * entry gets one, as spreading undefined adds nothing.
 */
export const notificationsReducer = createReducer<NotificationsState>(initialState, (builder) =>
  builder.addCase(updateNotificationCount, (state, { payload: { module, count } }) => ({
    ...state,
    [module]: { ...state[module], count },
  })),
);

declare module "../core/store/state" {
  interface State {
    readonly notifications: NotificationsState;
  }
}

/**
 * An area that has never been counted gives 0.
 */
export const selectNotificationCount = (state: State, module: string): number =>
  state.notifications[module]?.count ?? 0;
