import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { type Browser as Connection, chromium, type Page } from "playwright-core";
import { SWITCHES } from "../app/testing/browserSwitches.node";
import { separatePresses } from "../app/testing/presses";

/** Chromium looks for its maker's servers at every start otherwise. */
const QUIET = ["--disable-background-networking", "--disable-component-update", "--disable-sync"];
/**
 * Pages for its address bar, which nobody sees here, took a third of the time of each start. With the last of these features
 * it compiles every script again at each start, though it has kept the compiled ones.
 */
const PLAIN = "--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup,BackgroundResourceFetch";

/** The tests look for English words, whatever the system speaks. On Linux the browser also heeds LANGUAGE. */
const ENGLISH = "--accept-lang=en-US";

/** Root, many containers and Ubuntu refuse a sandbox to this browser, which opens only pages of our own. */
const UNCONFINED = "--no-sandbox";

interface Options {
  /** The browser keeps everything here, as a tablet does between two days. */
  readonly profile: string;
  readonly size: { readonly width: number; readonly height: number };
  /** Milliseconds for whatever is asked of it. */
  readonly timeout: number;
  /** Of the server that it finds at `SHARED_ADDRESS`. */
  readonly port?: number;
  readonly env?: NodeJS.ProcessEnv;
  /** With settings and notifications. It takes longer to start. */
  readonly isWhole?: boolean;
}

/**
 * What a browser keeps belongs to one address, and each server has another port. With a name for whichever server it is, a
 * copy of a profile goes on with a copy of its server. Other names without a port lead there too, as the application
 * opens some pages under a second one.
 */
export const SHARED_ADDRESS = "http://kevra.localhost";

/** Chromium with a page, in a process of its own. It ends with the process that started it, whatever ends that one. */
export class Browser {
  private constructor(
    private readonly process: ChildProcess,
    private readonly connection: Connection,
    readonly page: Page,
  ) {}

  static async start({
    profile,
    size,
    timeout,
    port,
    env = process.env,
    isWhole,
  }: Options): Promise<Browser> {
    const child = spawn(
      (isWhole ? env.CHROMIUM_PATH : env.QUICK_CHROMIUM_PATH) ?? "chromium",
      [
        "--headless=new",
        "--remote-debugging-port=0",
        // Nothing is said there. The browser ends when nobody holds the other end any more.
        "--remote-debugging-pipe",
        `--user-data-dir=${profile}`,
        `--window-size=${size.width},${size.height}`,
        "--no-first-run",
        ...QUIET,
        PLAIN,
        ENGLISH,
        UNCONFINED,
        ...SWITCHES,
        ...(port === undefined ? [] : [`--host-resolver-rules=MAP *:80 127.0.0.1:${port}`]),
        "about:blank",
      ],
      // A group of its own, so that its helper processes can be killed with it.
      {
        env: { ...env, LANGUAGE: "en" },
        stdio: ["ignore", "ignore", "pipe", "pipe", "pipe"],
        detached: true,
      },
    );
    const connection = await chromium.connectOverCDP(await findEndpoint(child), { timeout });
    const page = connection.contexts()[0]?.pages()[0];
    if (!page) throw new Error("The browser opened without a page");
    page.context().setDefaultTimeout(timeout);
    await page.context().addInitScript(separatePresses);
    await page.setViewportSize(size);
    return new Browser(child, connection, page);
  }

  private get hasEnded(): boolean {
    return this.process.exitCode !== null || this.process.signalCode !== null;
  }

  async close(): Promise<void> {
    if (this.hasEnded) return;
    const ended = once(this.process, "exit");
    const session = await this.connection.newBrowserCDPSession();
    await session.send("Browser.close");
    await ended;
  }

  /** As when the battery is pulled out. */
  async kill(): Promise<void> {
    if (this.hasEnded || !this.process.pid) return;
    const ended = once(this.process, "exit");
    process.kill(-this.process.pid, "SIGKILL");
    await ended;
  }
}

async function findEndpoint(child: ChildProcess): Promise<string> {
  let printed = "";
  for await (const chunk of child.stderr ?? []) {
    printed += String(chunk);
    const endpoint = /DevTools listening on (ws:\S+)/.exec(printed)?.[1];
    if (endpoint) return endpoint;
  }
  throw new Error(`The browser did not start:\n${printed}`);
}
