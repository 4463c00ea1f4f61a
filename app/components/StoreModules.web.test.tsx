import { type ReactNode, Suspense, use } from "react";
import { Provider, useSelector } from "react-redux";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { createDynamicStore, type StoreModule } from "../core/store/dynamicStore";
import type { State } from "../core/store/state";
import { emptyPlace } from "../testing/place";
import type { PopupProps } from "./portal/host";
import { PromisePortal } from "./portal/PromisePortal";
import { StoreModules } from "./StoreModules";

declare module "../core/store/state" {
  interface State {
    readonly soup: { readonly name: string };
  }
}

const soup = (state = { name: "Leek" }, { type }: { type: string }) =>
  type === "STIR" ? { name: `${state.name}, stirred` } : state;
const modules: readonly StoreModule[] = [{ id: "soup-module", reducerMap: { soup } }];
const root = emptyPlace();

const Soup = () => useSelector((state: State) => state.soup.name);
const Popup = ({ cancel }: Partial<PopupProps>) => (
  <button type="button" onClick={cancel}>
    <Soup />
  </button>
);

test("what a screen has loaded is there until the last one has gone that reads it", async () => {
  const store = createDynamicStore({ reducers: {}, middleware: [], onUncaughtError: () => {} });
  const draw = (screen: ReactNode) =>
    root.render(
      <Provider store={store}>
        <PromisePortal.Provider>
          <Suspense fallback={<p>Loading</p>}>{screen}</Suspense>
        </PromisePortal.Provider>
      </Provider>,
    );
  const kitchen = (next?: ReactNode) => (
    <>
      <StoreModules modules={modules}>
        <p>
          <Soup />
        </p>
      </StoreModules>
      {next}
    </>
  );
  draw(kitchen());
  await expect.element(page.getByText("Leek")).toBeVisible();

  // The next screen's code is still to come, and this one is only hidden.
  const code = Promise.withResolvers<string>();
  const Next = () => use(code.promise);
  draw(kitchen(<Next />));
  await expect.element(page.getByText("Loading")).toBeVisible();
  store.dispatch({ type: "STIR" });
  code.resolve("Bread");
  await expect.element(page.getByText("Leek, stirred")).toBeVisible();

  PromisePortal.showPortal(Popup);
  const popup = page.getByRole("button", { name: "Leek, stirred" });
  await expect.element(popup).toBeVisible();
  draw(<p>Dining room</p>);
  await expect.element(page.getByText("Dining room")).toBeVisible();
  store.dispatch({ type: "STIR" });
  await page.getByRole("button", { name: "Leek, stirred, stirred" }).click();
  await expect.poll(() => store.getState()).toEqual({});
});
