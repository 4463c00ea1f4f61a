import { createReducer } from "../store/createReducer";
import type { State } from "../store/state";
import { type Toast, addToast, removeAllToasts, removeToast } from "./toasts";

export * from "./toasts";

interface ToasterState {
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
      if (!toast || state.toastList.some(({ toastId }) => toastId === toast.toastId)) return state;
      const toastId = toast.toastId || firstFreeId(state.toastList);
      return { toastList: [...state.toastList, { ...toast, toastId }] };
    })
    .addCase(removeToast, ({ toastList }, { payload }) => ({
      toastList: toastList.filter(({ toastId }) => toastId !== payload.toastId),
    }))
    .addCase(removeAllToasts, () => ({ toastList: [] })),
);

declare module "../store/state" {
  interface State {
    readonly toaster: ToasterState;
  }
}

export const selectToasts = (state: State): readonly Toast[] => state.toaster.toastList;
