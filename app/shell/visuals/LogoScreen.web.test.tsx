import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { kiosk } from "../../platform/kiosk";
import { updateExternalDisplayScaleFactor, updateItems, visualsReducer } from "../../state/visuals";
import { emptyPlace } from "../../testing/place";
import { LogoScreen } from "./LogoScreen";

vi.mock("../../platform/externalScreens", () => ({
  externalScreens: {
    subscribe: (listener: (screens: readonly string[]) => void) => {
      listener(["HDMI"]);
      return () => {};
    },
    View: ({ children }: { readonly children: unknown }) => children,
  },
}));

const createStore = () => configureStore({ reducer: combineReducers({ visuals: visualsReducer }) });
let store: ReturnType<typeof createStore>;
const root = emptyPlace();
const show = (isKiosk: boolean) => {
  const isPresent = vi.spyOn(kiosk, "isPresent").mockResolvedValue(isKiosk);
  root.render(
    <Provider store={store}>
      <LogoScreen />
    </Provider>,
  );
  return isPresent;
};
beforeEach(() => {
  store = createStore();
});
afterEach(() => {
  vi.restoreAllMocks();
});

const logo = page.getByRole("img", { name: "Kevra" });

test("the second screen of a kiosk shows our logo, or the company's with ours small below", async () => {
  store.dispatch(updateExternalDisplayScaleFactor(2));
  show(true);
  await expect.element(logo).toHaveStyle({ height: "400px" });
  store.dispatch(updateExternalDisplayScaleFactor(1.5));
  store.dispatch(updateItems({ logoUri: "https://kevra.example/logo.png" }));
  await expect.element(page.getByText("Powered by")).toHaveStyle({ fontSize: "24px" });
  await expect.element(logo).toHaveStyle({ height: "45px" });
});

test("on any other device it stays empty", async () => {
  const isPresent = show(false);
  await vi.waitFor(() => expect(isPresent).toHaveBeenCalled());
  await expect.element(logo).not.toBeInTheDocument();
});
