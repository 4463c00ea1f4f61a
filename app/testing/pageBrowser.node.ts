import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";
import { playwright, PlaywrightBrowserProvider } from "@vitest/browser-playwright";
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

/** Linux has it off; elsewhere, and from version 159 on, both are there without it. */
const BLUETOOTH = "--enable-features=WebBluetooth,WebBluetoothNewPermissionsBackend";

/** Milliseconds between two questions whether a page still answers. */
const PAUSE = 5000;

/**
 * Closes a page that no longer answers, so that the run ends and names its file. The time limits of tests live in that page
 * and would never come.
 */
async function watch(page: Page, patience: number): Promise<void> {
  try {
    for (;;) {
      await page.waitForFunction("true", undefined, { timeout: patience });
      await page.waitForTimeout(PAUSE);
    }
  } catch {
    await page.close();
  }
}

/** A browser for pages of tests. */
export function openBrowser(executablePath: string | undefined, patience: number) {
  const args = [...SWITCHES, BLUETOOTH, PLAIN_LETTERS];
  const options = {
    actionTimeout: patience,
    launchOptions: { executablePath, args },
    // Whatever the system speaks, the tests look for English words.
    contextOptions: { locale: "en-US" },
  };
  class WatchedPages extends PlaywrightBrowserProvider {
    override async openPage(...given: Parameters<PlaywrightBrowserProvider["openPage"]>): Promise<void> {
      await super.openPage(...given);
      void watch(this.getPage(given[0]), patience);
    }
  }
  const browser = playwright(options);
  const providerFactory: typeof browser.providerFactory = (project) => new WatchedPages(project, options);
  return { ...browser, providerFactory };
}
