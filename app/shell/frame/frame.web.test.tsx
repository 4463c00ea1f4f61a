import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { View } from "react-native";
import { Provider } from "react-redux";
import { Environment, Network, RecordSource, Store } from "relay-runtime";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { PromisePortal } from "../../components";
import type { ScreenArea } from "../../components/Area";
import { firstScreenIsShown } from "../../core/async/firstScreen";
import { whenIdle } from "../../core/async/whenIdle";
import { setContextInfo } from "../../core/context";
import { EnvironmentProvider } from "../../graphql/client";
import { AnnouncementsContextProvider } from "../../logbook/announcements/AnnouncementsProvider";
import { Badge } from "../../logbook/notes/FlaggedNotesBadge";
import { upsertUsbDevice } from "../../peripherals/state/deviceManager";
import { device } from "../../platform/device";
import type { PrintObject } from "../../printing/queue/PrintObject";
import { finishedPrint, retryJob, sendJobError, submitToQueue } from "../../printing/state/printerQueue";
import { Router, createHistory, isAnythingUnsaved, lazyScreen, mayLoseAll } from "../../router";
import { AlertsBadge } from "../../sensors/components/AlertsBadge";
import { deviceAuthResponse } from "../../state/auth/deviceAuth";
import { updatePersonalGraphQLToken, userLoginDone, userLogoutDone } from "../../state/auth/personAuth";
import { updateNotificationCount } from "../../state/notifications";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import { updateServerStatus, updateSyncItem } from "../../state/syncInfo";
import { stopClock } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { makersToken } from "../../testing/people";
import { emptyPlace } from "../../testing/place";
import { Banners } from "../banners/Banners";
import { UnsupportedBanner } from "../banners/UnsupportedBanner";
import { rootReducers } from "../store/rootReducers";
import { preloadScreens } from "./preloadScreens";
import { SideMenu } from "./SideMenu";
import { WaitingLabels } from "./WaitingLabels";

const alert = { id: "e", isActive: true, endTimestamp: null, scenario: { id: "s", isActive: true } };
const over = { ...alert, id: "o", endTimestamp: 1 };
const answers: Record<string, object> = {};
const ask = vi.fn(({ name }: { readonly name: string }) => ({ data: answers[name] ?? {} }) as never);
const network = Network.create(ask);

const area = (name: string, title: string, more: Partial<ScreenArea> = {}): ScreenArea => ({
  name,
  path: `/${name}`,
  title: () => title,
  icon: "clipboard-check-outline",
  component: lazyScreen(async () => ({ default: () => null })),
  ...more,
});
const AREAS: readonly ScreenArea[] = [
  area("lists", "Lists"),
  area("logbook", "Logbook", { badge: lazyScreen(async () => ({ default: Badge })) }),
  area("sensors", "Sensors", { badge: lazyScreen(async () => ({ default: AlertsBadge })) }),
  area("hidden", "Hidden", { showInMenu: false }),
];

const createStore = () => configureStore({ reducer: combineReducers(rootReducers) });
let store: ReturnType<typeof createStore>;
let history: ReturnType<typeof createHistory>;
const root = emptyPlace();
const signIn = () => {
  setContextInfo({ personId: "amy" });
  store.dispatch(userLoginDone({ id: "amy" }, 0));
};

beforeEach(async () => {
  await page.viewport(1280, 800);
  store = createStore();
  history = createHistory();
  history.startAt("/lists/history");
  const environment = new Environment({ network, store: new Store(new RecordSource()) });
  root.render(
    <Provider store={store}>
      <Router history={history}>
        <EnvironmentProvider environment={{ local: environment, online: environment, schedule: environment }}>
          <AnnouncementsContextProvider>
            <PromisePortal.Provider>
              <SideMenu areas={AREAS} />
              <Banners />
            </PromisePortal.Provider>
          </AnnouncementsContextProvider>
        </EnvironmentProvider>
      </Router>
    </Provider>,
  );
});

const link = (name: string) => page.getByRole("link", { name });
const button = (name: string) => page.getByRole("button", { name });

test("the menu leads to its areas by keyboard and by touch, from where one is", async () => {
  await expect.element(link("Lists Tab")).toHaveAttribute("aria-current", "page");
  await expect.element(link("Hidden Tab")).not.toBeInTheDocument();
  await userEvent.keyboard("{Tab}{Tab}{Enter}");
  expect(history.location.pathname).toBe("/logbook");
  await link("Lists Tab").click();
  expect(history.location.pathname).toBe("/lists");
});

test.each([
  [15, "shows where one is", "Area 15 Tab"],
  [5, "begins with its first area where one sees the present one anyway", "Area 0 Tab"],
])("a menu that is longer than the screen, in area %i, %s", async (present, _, shown) => {
  history.startAt(`/area${present}`);
  const many = Array.from({ length: 18 }, (_, place) => area(`area${place}`, `Area ${place}`));
  root.render(
    <Provider store={store}>
      <Router history={history}>
        <View style={{ height: 600, flexDirection: "row" }}>
          <SideMenu areas={many} />
        </View>
      </Router>
    </Provider>,
  );
  await expect.element(link(shown)).toBeInViewport({ ratio: 1 });
});

test("the code of the offered areas comes before anybody opens them, one after the other", async () => {
  const asked: string[] = [];
  const coming = (name: string, isThere = Promise.resolve()) =>
    area(name, name, {
      component: lazyScreen(async () => {
        asked.push(name);
        await isThere;
        return { default: () => null };
      }),
    });
  const labels = deferred<void>();
  const offered = [coming("labels", labels.promise), coming("library")];
  preloadScreens(offered);
  firstScreenIsShown();
  await vi.waitFor(() => expect(asked).toEqual(["labels"]));
  for (const _ of offered) await new Promise<void>((resolve) => whenIdle(resolve));
  expect(asked).toEqual(["labels"]);
  labels.resolve();
  await vi.waitFor(() => expect(asked).toEqual(["labels", "library"]));
  // Somebody signs in who is offered more areas.
  preloadScreens([...offered, coming("reports")]);
  await vi.waitFor(() => expect(asked).toEqual(["labels", "library", "reports"]));
});

test("labels that wait for their printer or for somebody's decision are not forgotten without a question", async () => {
  root.render(
    <Provider store={store}>
      <PromisePortal.Provider>
        <WaitingLabels />
      </PromisePortal.Provider>
    </Provider>,
  );
  store.dispatch(submitToQueue({ id: "soup", printer: { id: "zebra" } } as PrintObject));
  await expect.poll(isAnythingUnsaved).toBe(true);
  const asksBeforeReload = () => !dispatchEvent(new Event("beforeunload", { cancelable: true }));
  await expect.poll(asksBeforeReload).toBe(true);
  store.dispatch(sendJobError("soup", "The lid is open.", "GENERAL_ERROR"));
  const mayRestart = mayLoseAll();
  await expect.element(page.getByText("They are not printed yet.")).toBeVisible();
  await button("Cancel").click();
  expect(await mayRestart).toBe(false);
  store.dispatch(retryJob("soup"));
  store.dispatch(finishedPrint({ id: "soup" }));
  await expect.poll(isAnythingUnsaved).toBe(false);
  await expect.poll(asksBeforeReload).toBe(false);
});

test("the logo leads the maker's own people to their tools when they hold it, and nobody else", async () => {
  const logo = page.getByRole("img", { name: "Kevra" });
  await logo.click({ delay: 800 });
  expect(history.location.pathname).toBe("/lists/history");
  signIn();
  store.dispatch(updatePersonalGraphQLToken(makersToken));
  // Held until it has an effect, however long a busy machine takes.
  logo.element().dispatchEvent(new MouseEvent("mousedown", { buttons: 1, bubbles: true }));
  await expect.poll(() => history.location.pathname).toBe("/developer");
  document.dispatchEvent(new MouseEvent("mouseup", { bubbles: true }));
});

test("a badge whose code does not come is left out until it does, and the menu stays", async () => {
  const time = stopClock();
  const load = vi.fn(async () => ({ default: () => <p>3 new</p> }));
  load.mockRejectedValueOnce(new Error("No network"));
  root.render(
    <Provider store={store}>
      <Router history={history}>
        <SideMenu areas={[area("notes", "Notes", { badge: lazyScreen(load) })]} />
      </Router>
    </Provider>,
  );
  firstScreenIsShown();
  await vi.waitFor(() => expect(load).toHaveBeenCalledOnce());
  await time.advance(0);
  await expect.element(link("Notes Tab")).toBeVisible();
  await time.advance(10_000);
  await expect.element(page.getByText("3 new")).toBeVisible();
});

test("badges count flagged notes and open alerts, not those that are over or withdrawn", async () => {
  answers.BadgeQuery = { notes: [{ id: "1" }, { id: "2" }] };
  answers.AlertsBadge_online_Query = {
    sensorDevices: [
      { id: "a", isActive: true, scenarioEvents: [alert, over, { ...alert, id: "w", isActive: false }] },
      { id: "b", isActive: false, scenarioEvents: [{ ...alert, id: "f" }] },
    ],
    sensorHubs: null,
  };
  const storedCount = () => store.getState().notifications.sensors?.count;
  store.dispatch(updateNotificationCount("sensors", 4));
  await vi.waitFor(() => expect(storedCount()).toBe(0));
  signIn();
  await expect.element(page.getByText("2")).toBeVisible();
  const filter = expect.objectContaining({ flagType: "FLAGGED", isVisibleInLogbook: true });
  expect(ask.mock.calls).toContainEqual(
    expect.arrayContaining([
      expect.objectContaining({ name: "BadgeQuery" }),
      expect.objectContaining({ filter }),
    ]),
  );
  store.dispatch(deviceAuthResponse({ graphQLToken: "token" }));
  await expect.element(page.getByText("1")).toBeVisible();
  expect(storedCount()).toBe(1);
});

test("each banner is there while it holds, offline first, and explains itself", async () => {
  const waiting = { announcements: [{ id: "news", title: "Sesame", questions: [] }] };
  Object.assign(answers, { AnnouncementsProviderQuery: waiting, AnnouncementsQuery: waiting });
  signIn();
  await button("You have 1 Announcement").click();
  await expect.element(page.getByRole("dialog").getByText("Sesame")).toBeVisible();
  await userEvent.keyboard("{Escape}");
  store.dispatch(updateServerStatus("unreachable"));
  await button("You’re offline.").click();
  await button("OK, got it").click();
  store.dispatch(updateServerStatus("reachable"));
  await expect.element(button("You’re offline.")).not.toBeInTheDocument();
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(button("You’re offline.")).toBeVisible();
  store.dispatch(updatePreferenceIn(["banner", "offline", "visible"], false));
  store.dispatch(userLogoutDone());
  await expect.element(button("You’re offline.")).not.toBeInTheDocument();
  await expect.element(button("You have 1 Announcement")).not.toBeInTheDocument();
});

test("an old iOS is told of until somebody dismisses it, with help beside it", async () => {
  const { platform, systemVersion } = device.info;
  Object.assign(device.info, { platform: "ios", systemVersion: "12.5" });
  root.render(
    <Provider store={store}>
      <PromisePortal.Provider>
        <UnsupportedBanner />
      </PromisePortal.Provider>
    </Provider>,
  );
  const banner = button("This IOS version is unsupported.");
  await banner.click();
  await button("Recommend Devices").click();
  await expect.element(page.getByRole("dialog", { name: "Kevra - Support" })).toBeVisible();
  await button("Close").click();
  await banner.click();
  await button("Dismiss").click();
  await expect.element(banner).not.toBeInTheDocument();
  Object.assign(device.info, { platform, systemVersion });
});

test("a USB device that may not be used is told of, with a guide", async () => {
  store.dispatch(upsertUsbDevice("7", { permission: null }));
  store.dispatch(upsertUsbDevice("8", { permission: false }));
  await button("Kevra detected a USB device, but does not have permission to connect.").click();
  await button("Still not working").click();
  await expect.element(page.getByRole("heading", { name: "Reboot the device." })).toBeVisible();
  await button("Still not working").click();
  await button("Finished").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
