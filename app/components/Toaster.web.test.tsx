import { flushSync } from "react-dom";
import { Provider } from "react-redux";
import { combineReducers, createStore } from "redux";
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { addToast, removeToast, toasterReducer } from "../core/toaster";
import { emptyPlace } from "../testing/place";
import { ClipboardWrapper } from "./ClipboardWrapper";
import SnackbarManager from "./snackbar/SnackbarManager";
import { Text } from "./Text";
import { Toaster } from "./Toaster";

const root = emptyPlace();
let store: ReturnType<typeof makeStore>;
const makeStore = () => createStore(combineReducers({ toaster: toasterReducer }));

beforeEach(() => {
  store = makeStore();
  flushSync(() =>
    root.render(
      <Provider store={store}>
        <ClipboardWrapper value={42}>
          <Text>Batch 42</Text>
        </ClipboardWrapper>
        <Toaster />
      </Provider>,
    ),
  );
});
afterEach(() => SnackbarManager.hide());

test("a toast stays until it is dismissed, and its buttons work", async () => {
  const onPress = vi.fn((dispatch: typeof store.dispatch) => dispatch(removeToast("late")));
  store.dispatch(addToast({ toastId: "late", content: "Not synced", buttons: [{ title: "SYNC", onPress }] }));
  store.dispatch(addToast({ toastId: "short", content: "Saved", hideDismiss: true }));
  await page.getByRole("button", { name: "SYNC" }).click();
  await expect.element(page.getByText("Not synced")).not.toBeInTheDocument();
  await expect.element(page.getByText("Saved")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Dismiss" })).not.toBeInTheDocument();
});

test("a toast that takes the place of another stays for its own time", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const show = (content: string) =>
    flushSync(() => {
      store.dispatch(removeToast("news"));
      store.dispatch(addToast({ toastId: "news", content, timeOut: 3000 }));
    });
  show("Printed: Soup");
  vi.advanceTimersByTime(2000);
  show("Printed: Rice");
  vi.advanceTimersByTime(2000);
  expect(store.getState().toaster.toastList).toMatchObject([{ content: "Printed: Rice" }]);
  vi.advanceTimersByTime(1000);
  expect(store.getState().toaster.toastList).toEqual([]);
});

test("one snackbar takes the place of another, and each tells once that it has gone", async () => {
  const gone: string[] = [];
  const show = (name: string) =>
    SnackbarManager.show(name, { duration: SnackbarManager.USER_DISMISS, onFinished: () => gone.push(name) });
  show("First");
  show("Second");
  await expect.element(page.getByText("Second")).toBeVisible();
  expect(gone).toEqual(["First"]);
  await page.getByRole("button", { name: "Dismiss" }).click();
  await expect.element(page.getByText("Second")).not.toBeInTheDocument();
  SnackbarManager.hide();
  expect(gone).toEqual(["First", "Second"]);
});

test("a long press copies, by finger and by keyboard", async () => {
  const write = vi.spyOn(navigator.clipboard, "writeText").mockResolvedValue();
  const value = page.getByRole("button", { name: "Batch 42" });
  // Held for as long as a busy machine needs to see it.
  value.element().dispatchEvent(new MouseEvent("mousedown", { buttons: 1, bubbles: true }));
  await expect.element(page.getByText("Copied")).toBeVisible();
  document.dispatchEvent(new MouseEvent("mouseup", { bubbles: true }));
  SnackbarManager.hide();
  value.element().focus();
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText("Copied")).toBeVisible();
  expect(write.mock.calls).toEqual([["42"], ["42"]]);
});
