import { act, Suspense } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { setTranslationTable, t } from "../core/translator";
import { onCloseRequest } from "../platform/closeRequest";
import { createHistory } from "./history";
import { lazyScreen } from "./lazyScreen";
import { Redirect, type RouteEntry, Router, Routes, useParams } from "./Router";

const Area = ({ route }: { readonly route: RouteEntry }) => (
  <>
    area {route.path} <Routes routes={route.routes ?? []} fallback="nothing" />
  </>
);
const Detail = () => {
  const { id } = useParams<"id">();
  return <>detail {id}</>;
};

const tools = lazyScreen(async () => ({ default: () => t("tools") }));

const routes: readonly RouteEntry[] = [
  { path: "/people", component: Area, routes: [{ path: "/people/detail/:id", component: Detail }] },
  { path: "/lists", component: Area },
  { path: "/tools", component: tools },
];

const history = createHistory();
let stage: HTMLElement;
let root: ReturnType<typeof createRoot>;

beforeEach(async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  stage = document.createElement("div");
  root = createRoot(stage);
  await act(async () =>
    root.render(
      <Router history={history}>
        <Routes routes={routes} />
      </Router>,
    ),
  );
});
afterEach(() => act(async () => root.unmount()));

it("draws the route of the path, and the routes inside it", async () => {
  expect(stage.textContent).toBe("");
  await act(async () => history.push("/people/detail/7"));
  expect(stage.textContent).toBe("area /people detail 7");
  await act(async () => history.push("/people"));
  expect(stage.textContent).toBe("area /people nothing");
});

const entry = (position: number) =>
  vi.waitFor(() => expect(window.history.state).toMatchObject({ position }));

it("follows the browser's own Back, and never leaves", async () => {
  await act(async () => {
    history.startAt("/lists");
    history.push("/people");
    history.push("/people/detail/7");
    await entry(2);

    window.history.back();
    await vi.waitFor(() => expect(history.location.pathname).toBe("/people"));
    history.goBack();
    history.push("/people/detail/8");
    await entry(1);
    window.history.back();
    await vi.waitFor(() => expect(history.location.pathname).toBe("/lists"));

    // The browser's Back went below the first route, so the application moves forward again.
    const popped = new Promise((resolve) => window.addEventListener("popstate", resolve, { once: true }));
    window.history.back();
    await popped;
    await entry(0);
  });
  expect(stage.textContent).toBe("area /lists nothing");
});

it("leaves the screens alone while something stands above them", async () => {
  await act(async () => {
    history.startAt("/lists");
    history.push("/people");
    await entry(1);
  });
  const close = vi.fn<() => void>();
  const end = onCloseRequest(close);
  window.history.back();
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
  await entry(1);
  end();
  expect(stage.textContent).toBe("area /people nothing");
  await act(async () => {
    window.history.back();
    await vi.waitFor(() => expect(history.location.pathname).toBe("/lists"));
  });
});

it("draws a screen that was loaded before at once", async () => {
  await act(async () => tools.preload());
  act(() => history.push("/tools"));
  expect(stage.textContent).toBe("tools");
});

it("draws its screens again when the language changes", async () => {
  await act(async () => history.push("/tools"));
  act(() => setTranslationTable("de", { tools: "Werkzeuge" }));
  expect(stage.textContent).toBe("Werkzeuge");
  act(() => setTranslationTable("en", {}));
});

it("leads away from each path that is none, also before the screen of the first redirect has come", async () => {
  const late: readonly RouteEntry[] = [
    { path: "/late", component: lazyScreen(() => new Promise<never>(() => {})) },
  ];
  await act(async () =>
    root.render(
      <Router history={history}>
        <Suspense>
          <Routes routes={late} fallback={<Redirect to="/late" />} />
        </Suspense>
      </Router>,
    ),
  );
  for (const path of ["/unknown", "/other"]) {
    await act(async () => history.push(path));
    expect(history.location.pathname).toBe("/late");
  }
});
