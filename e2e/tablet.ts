import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { fileURLToPath } from "node:url";
import { type Browser, chromium, type Locator, type Page } from "playwright-core";
import { afterAll, afterEach, inject } from "vitest";
import { connect, enterPin, openArea, press, signIn } from "./entrance";
import { ROW } from "./firstScreen";

export const SCREENS = { tablet: { width: 1280, height: 800 }, phone: { width: 390, height: 844 } } as const;

/** Chromium looks for its maker's servers at every start otherwise. */
const QUIET = ["--disable-background-networking", "--disable-component-update", "--disable-sync"];
/** A camera that looks at a code, and that nobody has to allow. */
const CAMERA = [
  "--use-fake-device-for-media-stream",
  "--use-fake-ui-for-media-stream",
  `--use-file-for-fake-video-capture=${fileURLToPath(new URL("../app/platform/camera/fakeCamera.mjpeg", import.meta.url))}`,
];

const pages = new Set<Page>();
// Why a button never came mostly stands on the screen: a refusal, a question, another page.
afterEach(async ({ task }) => {
  if (task.result?.state !== "fail") return;
  for (const page of pages)
    console.log(`On a screen then:\n${await page.locator("body").innerText().catch(String)}`);
});

/** A test that fails leaves its browser open. */
const running = new Set<ChildProcess>();
const killGroup = ({ pid }: ChildProcess): void => {
  if (pid) process.kill(-pid, "SIGKILL");
};
afterAll(() => running.forEach(killGroup));

interface Options {
  /** The browser keeps everything here, as a tablet does between two days. */
  readonly profile: string;
  readonly address: string;
  readonly screen?: keyof typeof SCREENS;
  /** What its clock says, in milliseconds. Without it that of the machine. */
  readonly time?: number;
}

/** A device as its people use it: a real browser with files of its own, which can be closed or killed at any moment. */
export class Tablet {
  private constructor(
    private readonly process: ChildProcess,
    private readonly browser: Browser,
    readonly page: Page,
    private readonly address: string,
  ) {}

  static async open({ profile, address, screen = "tablet", time }: Options): Promise<Tablet> {
    const { width, height } = SCREENS[screen];
    const isRoot = process.getuid?.() === 0;
    const child = spawn(
      process.env.CHROMIUM_PATH ?? "chromium",
      [
        "--headless=new",
        "--remote-debugging-port=0",
        `--user-data-dir=${profile}`,
        `--window-size=${width},${height}`,
        "--no-first-run",
        ...QUIET,
        ...CAMERA,
        ...(isRoot ? ["--no-sandbox"] : []),
        "about:blank",
      ],
      // A group of its own, so that its helper processes can be killed with it.
      { stdio: ["ignore", "ignore", "pipe"], detached: true },
    );
    running.add(child);
    child.once("exit", () => running.delete(child));
    const timeout = inject("patience");
    const browser = await chromium.connectOverCDP(await findEndpoint(child), { timeout });
    const page = browser.contexts()[0]?.pages()[0];
    if (!page) throw new Error("The browser opened without a page");
    pages.add(page);
    page.once("close", () => pages.delete(page));
    page.context().setDefaultTimeout(timeout);
    await page.setViewportSize({ width, height });
    if (time !== undefined) await page.clock.install({ time });
    await page.goto(address);
    return new Tablet(child, browser, page, address);
  }

  async secondTab(): Promise<Page> {
    const page = await this.page.context().newPage();
    await page.goto(this.address);
    return page;
  }

  connect(code: string): Promise<void> {
    return connect(this.page, code);
  }

  signIn(name: string, pin: string): Promise<void> {
    return signIn(this.page, name, pin);
  }

  enterPin(name: string, pin: string): Promise<void> {
    return enterPin(this.page, name, pin);
  }

  openArea(name: string): Promise<void> {
    return openArea(this.page, name);
  }

  /** From where lists are, or from the first screen. */
  async openList(title: string): Promise<void> {
    const list = this.page.getByRole("button", { name: new RegExp(`^List: ${title}`) });
    const first = this.page.locator(ROW).first();
    await list.or(first).first().waitFor();
    if (await first.isVisible()) await this.openArea("Lists");
    await list.click();
    await this.page.getByRole("heading", { name: title }).first().waitFor();
  }

  /** Counts as saved when the write is committed; until then the control says that it is busy. */
  async untilSaved(control: Locator): Promise<void> {
    await control.and(this.page.locator(':not([aria-busy="true"])')).waitFor();
  }

  /** A message goes by itself after some seconds. The page looks out for it: a busy machine might ask too late. */
  async untilTold(message: string, act: () => Promise<void>): Promise<void> {
    const isThere = (text: string) => document.body.textContent.includes(text);
    await Promise.all([this.page.waitForFunction(isThere, message), act()]);
  }

  async close(): Promise<void> {
    if (this.process.exitCode !== null || this.process.signalCode !== null) return;
    const ended = once(this.process, "exit");
    const session = await this.browser.newBrowserCDPSession();
    await session.send("Browser.close");
    await ended;
  }

  /** As when the battery is pulled out. */
  async kill(): Promise<void> {
    const ended = once(this.process, "exit");
    killGroup(this.process);
    await ended;
  }

  press(...names: readonly string[]): Promise<void> {
    return press(this.page, ...names);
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
