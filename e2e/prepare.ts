import { cpSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Page } from "playwright-core";
import type { TestProject } from "vitest/node";
import { Browser, SHARED_ADDRESS } from "./browser";
import { connect, untilInstalled } from "./entrance";
import { ROW } from "./firstScreen";
import { LocalServer } from "./localServer";

declare module "vitest" {
  interface ProvidedContext {
    /**
     * A folder with the data of a server, and with the profiles of an installed application and of connected devices. It goes
     * when all tests have ended.
     */
    prepared: string;
  }
}

const INSTALLED = "installed";
export const CONNECTED = ["first", "second", "third"] as const;

/**
 * Installs the application and connects devices once for all tests. A browser compiles every script of it while it
 * installs it, which takes longer than most of what is tried afterwards.
 */
export default async function prepare(project: TestProject): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), "kevra-prepared-"));
  // Also after Ctrl+C, when browsers may still be writing.
  process.once("exit", () => rmSync(folder, { recursive: true, force: true, maxRetries: 5 }));
  const timeout = project.getProvidedContext().patience;
  // The time zone of the tests.
  const env = { ...process.env, ...project.config.env };
  const server = await LocalServer.start(join(folder, "server"), env);
  const visit = async (name: string, act: (page: Page) => Promise<void>) => {
    const size = { width: 1280, height: 800 };
    const profile = join(folder, name);
    const browser = await Browser.start({ profile, size, timeout, port: server.port, env });
    await browser.page.goto(SHARED_ADDRESS);
    await act(browser.page);
    await browser.close();
  };
  await visit(INSTALLED, untilInstalled);
  await Promise.all(
    CONNECTED.map((name) => {
      cpSync(join(folder, INSTALLED), join(folder, name), { recursive: true });
      return visit(name, async (page) => {
        await connect(page, "HARBOR");
        await page.locator(ROW).first().waitFor();
      });
    }),
  );
  await server.stop();
  project.provide("prepared", folder);
}
