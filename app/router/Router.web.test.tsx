import { Suspense } from "react";
import { flushSync } from "react-dom";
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

beforeEach(() => {
  stage = document.createElement("div");
  root = createRoot(stage);
  flushSync(() =>
    root.render(
      <Router history={history}>
        <Routes routes={routes} />
      </Router>,
    ),
  );
});
afterEach(() => root.unmount());

it("draws the route of the path, and the routes inside it", () => {
  expect(stage.textContent).toBe("");
  flushSync(() => history.push("/people/detail/7"));
  expect(stage.textContent).toBe("area /people detail 7");
  flushSync(() => history.push("/people"));
  expect(stage.textContent).toBe("area /people nothing");
});

const entry = (position: number) =>
  vi.waitFor(() => expect(window.history.state).toMatchObject({ position }));

const atPath = (path: string) => vi.waitFor(() => expect(history.location.pathname).toBe(path));
const shows = (text: string) => vi.waitFor(() => expect(stage.textContent).toBe(text));

it("follows the browser's own Back, and never leaves", async () => {
  history.startAt("/lists");
  history.push("/people");
  history.push("/people/detail/7");
  await entry(2);

  // Until the browser has come to an entry, a Back would lead elsewhere.
  const positions: unknown[] = [];
  const note = ({ state }: PopStateEvent) => void positions.push(state.position);
  window.addEventListener("popstate", note);
  const arrives = (...way: readonly number[]) =>
    vi.waitFor(() => expect(positions.slice(-way.length)).toEqual(way));

  window.history.back();
  await arrives(1);
  await atPath("/people");
  history.goBack();
  history.push("/people/detail/8");
  await arrives(0, 1);
  window.history.back();
  await arrives(0);
  await atPath("/lists");

  // The browser's Back goes below the first route, so the application moves forward again.
  window.history.back();
  await arrives(-1, 0);
  window.removeEventListener("popstate", note);
  await shows("area /lists nothing");
});

it("leaves the screens alone while something stands above them", async () => {
  history.startAt("/lists");
  history.push("/people");
  await entry(1);
  await shows("area /people nothing");
  const close = vi.fn<() => void>();
  const end = onCloseRequest(close);
  window.history.back();
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
  await entry(1);
  end();
  expect(stage.textContent).toBe("area /people nothing");
  window.history.back();
  await atPath("/lists");
});

it("draws a screen that was loaded before at once", async () => {
  await tools.preload();
  flushSync(() => history.push("/tools"));
  expect(stage.textContent).toBe("tools");
});

it("draws its screens again when the language changes", async () => {
  flushSync(() => history.push("/tools"));
  flushSync(() => setTranslationTable("de", { tools: "Werkzeuge" }));
  expect(stage.textContent).toBe("Werkzeuge");
  flushSync(() => setTranslationTable("en", {}));
});

it("leads away from each path that is none, also before the screen of the first redirect has come", async () => {
  const late: readonly RouteEntry[] = [
    { path: "/late", component: lazyScreen(() => new Promise<never>(() => {})) },
  ];
  flushSync(() =>
    root.render(
      <Router history={history}>
        <Suspense>
          <Routes routes={late} fallback={<Redirect to="/late" />} />
        </Suspense>
      </Router>,
    ),
  );
  for (const path of ["/unknown", "/other"]) {
    flushSync(() => history.push(path));
    await atPath("/late");
  }
});
