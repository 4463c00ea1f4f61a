/*
 * Draws the developer tools in a browser and checks what a person would see and do there. The
 * store that drawScreen hands out takes actions directly, while spies stand in for the edges of
 * the app: the notification permission, the command router, the read repository and the start of
 * the remote console. Key-value storage is emptied before each test, as two of the tests look at
 * what a tool has stored. Most checks are polled or awaited, because the screens settle some time
 * after a click or a dispatch.
 */
import type { ComponentType } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { darkTheme, lightTheme } from "../../../components";
import { AppCommandRouter } from "../../../core/application/AppCommandRouter";
import { getSkarv } from "../../../core/logging";
import { readRemoteConsoleConfig } from "../../../core/logging/remoteConsoleConfig";
import { RemoteConsoleManager } from "../../../core/logging/RemoteConsoleManager";
import { STORAGE_KEY } from "../../../core/storageKeys";
import { selectToasts } from "../../../core/toaster";
import { dbManager } from "../../../database";
import { CRASH_LOGS_DIR } from "../../../platform/crashReporter";
import { device } from "../../../platform/device";
import { files } from "../../../platform/files";
import { keyValue } from "../../../platform/keyValue";
import { deviceAuthResponse } from "../../../state/auth/deviceAuth";
import { syncDownError } from "../../../state/syncInfo";
import { findFlaws } from "../../../testing/findFlaws";
import { idOf } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import DeveloperActions from "../actions/DeveloperActions";
import AppCommandTools from "./AppCommandTools";
import CrashLogs from "./CrashLogs";
import GraphQLDevServer from "./GraphQLDevServer";
import LoggingTools from "./LoggingTools";
import Notifications from "./Notifications";
import RemoteConsoleSettings from "./RemoteConsoleSettings";
import SupportArticles from "./SupportArticles";
import SyncTools from "./SyncTools";
import SystemInfo from "./SystemInfo";

/**
 * Exact, because a name would otherwise also match as a part of a longer one, and a click needs a
 * single match.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const text = (words: string) => page.getByText(words, { exact: true });

// The result of clear is returned, so that Vitest waits for it if it is a promise.
beforeEach(() => keyValue.clear());

test("each tool can be seen and used on a phone, also in the dark", async () => {
  // The width of 390 is what scrollWidth is compared with below.
  await page.viewport(390, 844);
  // The keys serve as messages, so that a failure in the loop says which tool it was.
  const tools: Readonly<Record<string, ComponentType>> = {
    DeveloperActions,
    AppCommandTools,
    CrashLogs,
    GraphQLDevServer,
    LoggingTools,
    Notifications,
    RemoteConsoleSettings,
    SupportArticles,
    SyncTools,
    SystemInfo,
  };
  for (const [name, Tool] of Object.entries(tools)) {
    const { place, show, close } = drawScreen(<Tool />);
    // An empty place would have no flaws to find, so the checks wait until the tool has drawn
    // something.
    await expect.poll(() => place.textContent).not.toBe("");
    for (const theme of [lightTheme, darkTheme]) {
      show(theme);
      // Polled, as the new theme may not be drawn yet at the first look.
      await expect.poll(() => findFlaws(place), { message: name }).toEqual([]);
      // Content that sticks out to the side would make scrollWidth larger than the 390 of the
      // viewport.
      expect(place.scrollWidth, name).toBe(390);
    }
    // Taken away before the next tool is drawn, so that a page holds one tool at a time.
    close();
  }
});

test("a toast comes once and goes again, also one that speaks of a printer", async () => {
  const { store } = drawScreen(<Notifications />);
  // A function, as the state has to be read anew after each click.
  const shown = () => selectToasts(store.getState()).length;
  for (const id of ["NEW_VERSION_TOAST", "PRINTER_REBOOT_COMPLETE"]) {
    await button(`Add ${id}`).click();
    // The second click adds the same toast again, and the count must stay at 1. The removal then
    // brings it to 0, from where the next id starts.
    await button(`Add ${id}`).click();
    expect(shown()).toBe(1);
    await button(`Remove ${id}`).click();
    expect(shown()).toBe(0);
  }
});

test("background runs are told of while the switch is on", async () => {
  // The refusal is answered at once, without a prompt of the browser, and leads to the text about
  // notifications further down. The switch is stored as on all the same.
  vi.spyOn(Notification, "requestPermission").mockResolvedValue("denied");
  const { close } = drawScreen(<Notifications />);
  const stored = () => keyValue.get(STORAGE_KEY.NOTIFY_ON_BACKGROUND_EVENT);
  const notify = page.getByRole("switch", { name: "Notify on background event" });
  await notify.click();
  await expect.poll(stored).toBe("true");
  await expect.element(text("This device shows no notifications of Kevra.")).toBeVisible();
  // Drawing the screen a second time shows that the switch takes its position from storage and not
  // from what the first screen remembered.
  close();
  drawScreen(<Notifications />);
  await expect.element(notify).toBeChecked();
  await notify.click();
  // Off is stored as the absence of the key, not as "false".
  await expect.poll(stored).toBeNull();
});

test("crash logs are read on the device that wrote them", async () => {
  // The spy passes calls through until it gets its value, so the spread still reads the real info
  // and only the platform differs.
  vi.spyOn(device, "info", "get").mockReturnValue({ ...device.info, platform: "android" });
  // The number in a name counts seconds since the start of 1970: 12 gives a time that ends in :12,
  // and 1617980827 falls in April 2021, by which its button is found below. A name without such a
  // number, notes, is shown as it is.
  for (const name of ["crash-12.txt", "crash-1617980827.txt", "notes"])
    await files.write(`${CRASH_LOGS_DIR}/${name}`, `What ${name} says`);
  drawScreen(<CrashLogs />);
  // In the time zone of the device, whichever that is.
  await expect.element(page.getByText(/^(12\/31\/1969|01\/01\/1970) \d\d:\d\d:12$/)).toBeVisible();
  await expect.element(text("Select a log to view the details")).toBeVisible();
  await button("notes").click();
  await expect.element(text("What notes says")).toBeVisible();
  await page.getByRole("button", { name: /2021/ }).click();
  await expect.element(text("What crash-1617980827.txt says")).toBeVisible();
  // Choosing another log replaces the text of the one before.
  await expect.element(text("What notes says")).not.toBeInTheDocument();
});

test("a command goes the way of links, when there is a list for it", async () => {
  const { store } = drawScreen(<AppCommandTools />);
  // The location in this response is the one that the command must carry as its locationId at the
  // end.
  store.dispatch(deviceAuthResponse({ locationId: idOf("loc") }));
  const execute = vi.spyOn(AppCommandRouter, "executeCommand").mockResolvedValue(undefined);
  // The cast widens the type, so that the same mock can first find nothing and later resolve with
  // a list.
  const findOne = vi.fn(async () => undefined as object | undefined);
  // The tool needs no more than findOne here, and "as never" lets this small object pass for a
  // whole repository.
  vi.spyOn(dbManager.connections.read, "getRepository").mockReturnValue({ findOne } as never);
  const open = button("Go to an incomplete list instance");
  await expect.element(text("Initial URL: none")).toBeVisible();
  await open.click();
  await expect.element(text("There is no incomplete list here.")).toBeVisible();
  // From here on a list is found, so the second click takes the other way.
  findOne.mockResolvedValue({ id: idOf("list") });
  await open.click();
  const data = { listInstanceId: idOf("list"), locationId: idOf("loc") };
  // Comparing all calls also proves that the first click, which found no list, sent no command.
  await expect.poll(() => execute.mock.calls).toEqual([[{ namespace: "lists", data }]]);
});

test("the last error of a sync is there whole", async () => {
  const { store } = drawScreen(<SystemInfo />);
  await expect.element(text("Personal token expires")).toBeVisible();
  // The stack is set to a fixed text, as a real one would differ by browser and by place in the
  // code.
  const error = Object.assign(new Error("The server is full"), { stack: "at kitchen.ts:12" });
  // Dispatched after drawing, so the screen has to follow the store. The message then appears on
  // the button and the stack in the dialog.
  store.dispatch(syncDownError(error));
  await button("Last error while fetching: The server is full").click();
  await expect.element(page.getByRole("dialog").getByText("at kitchen.ts:12")).toBeVisible();
});

test("the log shows what is new, of one log or only errors", async () => {
  // Drawn before anything is logged, so that the entries below are new to the open screen.
  drawScreen(<LoggingTools />);
  const log = getSkarv("testKitchen", true);
  log("OVEN_ON");
  log.error("OVEN_BROKEN");
  // An error in a second log shows that the switch goes by the kind of entry and not by the log it
  // came from.
  getSkarv("otherKitchen", true).error("MIXER_BROKEN");
  await expect.element(text("OVEN_ON")).toBeVisible();
  await page.getByRole("switch", { name: "Errors only" }).click();
  await expect.element(text("OVEN_ON")).not.toBeInTheDocument();
  await expect.element(text("MIXER_BROKEN")).toBeVisible();
});

test("a console is set up with its address, and connects when somebody says so", async () => {
  // Replaced, so that no connection is attempted and the arguments can be compared.
  const init = vi.spyOn(RemoteConsoleManager, "init").mockResolvedValue(true);
  // Fails a single time: the first read leads to the Retry button, and the reads after it reach
  // the real storage.
  vi.spyOn(keyValue, "get").mockRejectedValueOnce(new Error("Locked"));
  const { store } = drawScreen(<RemoteConsoleSettings />);
  await button("Retry").click();
  const field = (name: string) => page.getByRole("textbox", { name });
  await button("Connect").click();
  const askForHost = text("Type the address of the console, without its port.");
  await expect.element(askForHost).toBeVisible();
  // A host that contains a port is still refused, as the port has a field of its own.
  await field("Host").fill("http://console:3000");
  await expect.element(askForHost).toBeVisible();
  // A slash at the end is accepted, but it is gone in what init receives and in what is stored.
  await field("Host").fill("http://console/");
  // The typed values count as unsaved until Connect has gone through.
  expect(store.history.unsaved.isThere()).toBe(true);
  await expect.element(askForHost).not.toBeInTheDocument();
  // 65535 is the highest port number there is, so 70000 must be refused.
  await field("Port").fill("70000");
  await expect.element(text("Type a number up to 65535.")).toBeVisible();
  // Neither the empty host nor the wrong entries so far may have led to a connection.
  expect(init).not.toHaveBeenCalled();
  await field("Port").fill("3000");
  await page.getByLabelText("Token, if the console wants one").fill("s3cret");
  await page.getByRole("switch", { name: "Connect at every start" }).click();
  await button("Connect").click();
  await expect.poll(() => init.mock.calls).toEqual([["http://console", "3000", "s3cret"]]);
  await expect.poll(() => store.history.unsaved.isThere()).toBe(false);
  const config = { host: "http://console", port: "3000", token: "s3cret", connectOnStartup: true };
  // Connecting also stores the settings. They are read back through the app's own reader, with the
  // port still a string.
  expect(await readRemoteConsoleConfig()).toEqual(config);
});
