/*
 * Hands push messages to the service worker through the browser's debugging protocol, and checks
 * what is shown and where a tap leads, with the application open and closed. What is noted lives
 * in the worker's global scope, where later calls read it. So `noteWhatIsShown` has to run before
 * the first message, and the registration has to be known before anything is sent.
 */
import type { CDPSession } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { SHARED_ADDRESS } from "./browser";
import { ROW } from "./firstScreen";
import { openLocation } from "./location";

const LIST = "Receiving a delivery";

const { server, open } = await openLocation();
const tablet = await open("tablet", { isWhole: true });
let browser: CDPSession;
let registrationId: string;

beforeAll(async () => {
  const context = tablet.page.context();
  await context.grantPermissions(["notifications"], { origin: SHARED_ADDRESS });
  browser = await context.newCDPSession(tablet.page);
  // The listener comes before `ServiceWorker.enable`, which makes the browser report the
  // registrations it already has. An update with an empty list keeps the id from before.
  browser.on("ServiceWorker.workerRegistrationUpdated", ({ registrations }) => {
    registrationId = registrations[0]?.registrationId ?? registrationId;
  });
  await browser.send("ServiceWorker.enable");
});

/** As the browser's push service hands it to the application's service worker. */
const send = (data: string) =>
  browser.send("ServiceWorker.deliverPushMessage", { origin: SHARED_ADDRESS, registrationId, data });

interface Shown extends NotificationOptions {
  readonly title: string;
  isClosed?: boolean;
}

/** What of the service worker is used here, and what is noted there. */
interface WorkerScope extends EventTarget {
  readonly registration: ServiceWorkerRegistration;
  readonly clients: { openWindow: (address: string) => unknown; matchAll: () => Promise<unknown[]> };
  shown: Shown[];
  opened?: string;
}

/**
 * The function travels as source text, so it can't reach variables of this module such as `LIST`.
 * What it needs has to come from `scope`, and its result has to survive being sent back.
 */
const inWorker = <Result>(run: (scope: WorkerScope) => Result): Promise<Awaited<Result>> => {
  const [worker] = tablet.page.context().serviceWorkers();
  if (!worker) throw new Error("There is no service worker");
  return worker.evaluate(`(${String(run)})(globalThis)`) as Promise<Awaited<Result>>;
};

/** The browser forgets a notification when somebody asks for all of them while it appears. */
const noteWhatIsShown = () =>
  inWorker((scope) => {
    const { registration, clients } = scope;
    // Bound and kept before it is replaced, as the replacement would otherwise call itself.
    const show = registration.showNotification.bind(registration);
    scope.shown = [];
    registration.showNotification = async (title, options) => {
      // Noted after the browser has accepted it, so a notification that fails is not counted.
      await show(title, options);
      scope.shown.push({ title, ...options });
    };
    // No script can tap, and only a tap may open a window.
    clients.openWindow = (address) => (scope.opened = address);
  });
const readShown = () =>
  inWorker(({ shown }) => shown.filter(({ isClosed }) => !isClosed).map(({ title }) => title));
const tap = () =>
  inWorker((scope) => {
    const shown = scope.shown.at(-1)!;
    // The handler gets a copy, but `close` marks the noted original, which `readShown` then leaves
    // out. `waitUntil` does nothing here, so the test waits for the effect on the page instead.
    const notification = { ...shown, close: () => (shown.isClosed = true) };
    const event = Object.assign(new Event("notificationclick"), { notification, waitUntil() {} });
    scope.dispatchEvent(event);
  });
/** The browser takes a moment to let go of a page. */
const countClients = () => inWorker(async ({ clients }) => (await clients.matchAll()).length);
const readOpened = () => inWorker(({ opened }) => opened);

const findList = async () => {
  const template = (await server.rows("ListTemplate")).find(({ title }) => title === LIST);
  const lists = await server.rows("ListInstance");
  // A list without a completion time is still open.
  return lists.find(({ listId, completionTime }) => listId === template?.id && completionTime === null);
};

test("a message opens the list that it speaks of, once, and one that can't be read changes nothing", async () => {
  const { page } = tablet;
  const list = await findList();
  const link = `/lists?listInstanceId=${list?.id}&locationId=${list?.locationId}`;
  const heading = page.getByRole("heading", { name: LIST }).first();
  const home = page.locator(ROW).first();
  await home.waitFor();

  await noteWhatIsShown();
  await send("no JSON");
  await send(JSON.stringify({ title: "Elsewhere", link: "/settings/about" }));
  // The titles have to match exactly, so a notification for the unreadable message would fail
  // here.
  await expect.poll(readShown).toEqual(["Elsewhere"]);
  await tap();
  await send(JSON.stringify({ title: "It is due", body: LIST, link }));
  await expect.poll(readShown).toEqual(["It is due"]);
  // A pop-up would hide the list.
  await page.getByRole("button", { name: /^Harborside Kitchen/ }).click();
  await page.getByRole("dialog").waitFor();
  await tap();
  await heading.waitFor();
  expect(await readShown()).toEqual([]);
  // One step back has to reach the start, which shows that the list was opened once.
  await page.goBack();
  await page.getByText("Get started, select a list.").waitFor();

  // The application is closed.
  await page.goto("about:blank");
  await expect.poll(countClients).toBe(0);
  // Here the list's id comes in `params` instead of the link.
  await send(JSON.stringify({ title: "It is late", link: "/lists", params: { listInstanceId: list?.id } }));
  await expect.poll(readShown).toEqual(["It is late"]);
  await tap();
  await expect.poll(readOpened).toBeDefined();
  // The replaced `openWindow` has noted an address without opening it, so the page goes there
  // itself.
  await page.goto(SHARED_ADDRESS + (await readOpened()));
  await heading.waitFor();
  // A reload has to lead to the start and not open the list a second time.
  await page.reload();
  await home.waitFor();
});
