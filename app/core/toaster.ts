import { createAction, createReducer } from "@reduxjs/toolkit";
import type { Dispatch } from "redux";

/** A notice at the bottom of every screen. */
export interface Toast {
  /** At most one toast of an id shows. */
  readonly toastId: string | number;
  /** Translated. */
  readonly content: string;
  readonly buttons?: readonly { readonly title: string; readonly onPress: (dispatch: Dispatch) => void }[];
  /** Milliseconds after which it leaves by itself. */
  readonly timeOut?: number;
  readonly hideDismiss?: boolean;
  readonly textAlign?: "center";
}

type NewToast = Omit<Toast, "toastId"> & Partial<Pick<Toast, "toastId">>;

export const ADD_TOAST = "ADD_TOAST";
export const addToast = createAction(ADD_TOAST, (toast: NewToast) => ({ payload: { toast } }));

export const REMOVE_TOAST = "REMOVE_TOAST";
export const removeToast = createAction(REMOVE_TOAST, (toastId: Toast["toastId"]) => ({
  payload: { toastId },
}));

export const REMOVE_ALL_TOASTS = "REMOVE_ALL_TOASTS";
export const removeAllToasts = createAction(REMOVE_ALL_TOASTS);

export interface ToasterState {
  readonly toastList: readonly Toast[];
}

const firstFreeId = (toasts: readonly Toast[]): number => {
  let id = toasts.length;
  while (toasts.some(({ toastId }) => toastId === id)) id += 1;
  return id;
};

export const toasterReducer = createReducer<ToasterState>({ toastList: [] }, (builder) =>
  builder
    .addCase(addToast, (state, { payload: { toast } }) => {
      if (state.toastList.some(({ toastId }) => toastId === toast.toastId)) return state;
      const toastId = toast.toastId || firstFreeId(state.toastList);
      return { toastList: [...state.toastList, { ...toast, toastId }] };
    })
    .addCase(removeToast, ({ toastList }, { payload }) => ({
      toastList: toastList.filter(({ toastId }) => toastId !== payload.toastId),
    }))
    .addCase(removeAllToasts, () => ({ toastList: [] })),
);

export const selectToasts = (state: { readonly toaster: ToasterState }): readonly Toast[] =>
  state.toaster.toastList;
