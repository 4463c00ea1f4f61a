import { existsSync } from "node:fs";
import { delimiter, join, relative } from "node:path";
import { playwright } from "@vitest/browser-playwright";
import type { Page } from "playwright-core";
import { SWITCHES } from "./browserSwitches.node.ts";

const findOnPath = (...names: readonly string[]): string | undefined => {
  const folders = (process.env.PATH ?? "").split(delimiter);
  return names
    .flatMap((name) => folders.map((folder) => join(folder, name)))
    .find((path) => existsSync(path));
};

/** The browser named by CHROMIUM_PATH, or the first one found on PATH. Without either, the one that Playwright installed. */
export const WHOLE =
  process.env.CHROMIUM_PATH ??
  findOnPath("chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "chrome");

/**
 * Chromium without its windows needs two thirds of the time. It has neither settings nor notifications, and can't
 * ask for a Bluetooth device. Tests of these take the whole one, and where a machine lacks the quick one, all do.
 */
export const QUICK = findOnPath("chromium-headless-shell") ?? WHOLE;

/** Letters as the whole browser draws them. */
const PLAIN_LETTERS = "--font-render-hinting=none";

/** Relative, since the browser takes each space in this command for the end of a word. */
const PAGE_PROCESS = relative(process.cwd(), join(import.meta.dirname, "pageProcess.sh"));
const ON_ONE_CORE = findOnPath("taskset") ? [`--renderer-cmd-prefix=sh ${PAGE_PROCESS}`] : [];

/** Linux has it off; elsewhere, and from version 159 on, both are there without it. */
const BLUETOOTH = "--enable-features=WebBluetooth,WebBluetoothNewPermissionsBackend";

/** What Playwright has behind a page. It offers no other way to do this. */
interface Inside {
  readonly _connection: {
    readonly toImpl: (page: Page) => {
      readonly delegate: {
        readonly _mainFrameSession: {
          readonly _client: { readonly send: (method: string) => Promise<unknown> };
        };
      };
    };
  };
}

/** Playwright is told of every request otherwise, and a page of tests loads 450 modules for each file. */
const ignoreRequests = (page: Page): Promise<unknown> =>
  (page as unknown as Inside)._connection
    .toImpl(page)
    .delegate._mainFrameSession._client.send("Network.disable");

/** A browser for pages of tests. */
export function openBrowser(executablePath: string | undefined, patience: number) {
  const args = [...SWITCHES, ...ON_ONE_CORE, BLUETOOTH, PLAIN_LETTERS];
  const browser = playwright({ actionTimeout: patience, launchOptions: { executablePath, args } });
  const providerFactory: typeof browser.providerFactory = (project) => {
    const provider = browser.providerFactory(project);
    const openPage = provider.openPage.bind(provider);
    provider.openPage = async (session, url, options) => {
      await openPage(session, url, options);
      await ignoreRequests((provider.getCommandsContext(session) as { page: Page }).page);
    };
    return provider;
  };
  return { ...browser, providerFactory };
}
