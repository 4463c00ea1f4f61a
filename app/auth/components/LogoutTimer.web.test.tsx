import { type Middleware, combineReducers, configureStore } from "@reduxjs/toolkit";
import { flushSync } from "react-dom";
import { createRoot, type Root } from "react-dom/client";
import { TextInput } from "react-native";
import { Provider } from "react-redux";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ActivityArea } from "../../shell/frame/ActivityArea";
import { deviceAuthReducer } from "../../state/auth/deviceAuth";
import { personAuthReducer, userLoginDone, userLogout } from "../../state/auth/personAuth";
import { AuthProvider } from "./AuthProvider";
import { LogoutTimer } from "./LogoutTimer";

/** Does something and waits for what follows from it. */
const act = async (work: () => unknown) => {
  flushSync(work);
  await new Promise((resolve) => setTimeout(resolve));
};

let stage: HTMLElement;
let root: Root;
let draw: () => Promise<void>;
const logout = vi.fn();
const leaveField = vi.fn();
const listen: Middleware = () => (next) => (action) =>
  userLogout.match(action) ? logout(action) : next(action);

beforeEach(async () => {
  logout.mockClear();
  leaveField.mockClear();
  vi.useFakeTimers({ toFake: ["Date", "setInterval", "clearInterval"] });
  const store = configureStore({
    reducer: combineReducers({ deviceAuth: deviceAuthReducer, personAuth: personAuthReducer }),
    middleware: (defaults) => defaults().concat(listen),
  });
  store.dispatch(userLoginDone({ id: "amy" }, 65));
  stage = document.body.appendChild(document.createElement("div"));
  root = createRoot(stage);
  draw = () =>
    act(() =>
      root.render(
        <Provider store={store}>
          <ActivityArea>
            <AuthProvider>
              <LogoutTimer />
              <TextInput onBlur={leaveField} />
            </AuthProvider>
          </ActivityArea>
        </Provider>,
      ),
    );
  await draw();
});
afterEach(() => {
  root.unmount();
  vi.useRealTimers();
});

const pass = (seconds: number) => act(() => vi.advanceTimersByTime(seconds * 1000));
const touch = () =>
  act(() => {
    stage.querySelector("[dir]")?.dispatchEvent(new MouseEvent("mousedown", { bubbles: true, buttons: 1 }));
  });

test("counts down from the last touch and then signs out", async () => {
  await touch();
  await pass(56);
  expect(stage.textContent).toBe("00:09");
  await touch();
  await pass(1);
  expect(stage.textContent).toBe("01:04");
  await pass(64);
  expect(stage.textContent).toBe("00:00");
  expect(logout).not.toHaveBeenCalled();
  await pass(1);
  expect(logout).toHaveBeenCalledWith(userLogout(true));
});

test("signs out at once when it comes back after their time", async () => {
  await touch();
  await act(() => root.render(null));
  await pass(64);
  await draw();
  expect(logout).not.toHaveBeenCalled();
  await act(() => root.render(null));
  await pass(1);
  await draw();
  expect(logout).toHaveBeenCalledExactlyOnceWith(userLogout(true));
});

test("a field is left before the person who types in it is signed out", async () => {
  await touch();
  await act(() => stage.querySelector("input")?.focus());
  await pass(64);
  expect(leaveField).not.toHaveBeenCalled();
  await pass(1);
  expect(leaveField).toHaveBeenCalledOnce();
  expect(logout).not.toHaveBeenCalled();
});

test("signs out whoever was there before the device slept, also when a touch wakes it", async () => {
  vi.setSystemTime(Date.now() + 3_600_000);
  await touch();
  await pass(1);
  expect(logout).toHaveBeenCalledWith(userLogout(true));
});

test("whoever's time ends while the device sleeps is signed out before somebody else touches it", async () => {
  await touch();
  await pass(30);
  vi.setSystemTime(Date.now() + 40_000);
  await act(() => document.dispatchEvent(new Event("visibilitychange")));
  expect(logout).toHaveBeenCalledWith(userLogout(true));
});

test("a clock that is set back by a day keeps nobody signed in", async () => {
  await touch();
  vi.setSystemTime(Date.now() - 86_400_000);
  await pass(66);
  expect(logout).not.toHaveBeenCalled();
  await pass(1);
  expect(logout).toHaveBeenCalledWith(userLogout(true));
});
