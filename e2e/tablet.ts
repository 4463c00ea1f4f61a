import type { CDPSession, Locator, Page } from "playwright-core";
import { afterAll, afterEach, inject } from "vitest";
import { Browser } from "./browser";
import { connect, enterPin, openArea, press, signIn } from "./entrance";
import { ROW } from "./firstScreen";

export const SCREENS = { tablet: { width: 1280, height: 800 }, phone: { width: 390, height: 844 } } as const;

const pages = new Set<Page>();
// Why a button never came mostly stands on the screen: a refusal, a question, another page.
afterEach(async ({ task }) => {
  if (task.result?.state !== "fail") return;
  for (const page of pages)
    console.log(`On a screen then:\n${await page.locator("body").innerText().catch(String)}`);
});

/** A test that fails leaves its browser open. */
const opened = new Set<Browser>();
afterAll(() => Promise.all([...opened].map((browser) => browser.kill())));

export interface TabletOptions {
  /** The browser keeps everything here, as a tablet does between two days. */
  readonly profile: string;
  readonly address: string;
  /** Of the server at `SHARED_ADDRESS`, if that is the address. */
  readonly port?: number;
  readonly screen?: keyof typeof SCREENS;
  /** What its clock says, in milliseconds. Without it that of the machine. */
  readonly time?: number;
  /** With settings and notifications. It takes longer to start. */
  readonly isWhole?: boolean;
}

/** A device as its people use it: a real browser with files of its own, which can be closed or killed at any moment. */
export class Tablet {
  private line?: CDPSession;

  private constructor(
    private readonly browser: Browser,
    private readonly address: string,
  ) {}

  static async open({
    profile,
    address,
    port,
    screen = "tablet",
    time,
    isWhole,
  }: TabletOptions): Promise<Tablet> {
    const browser = await Browser.start({
      profile,
      port,
      isWhole,
      size: SCREENS[screen],
      timeout: inject("patience"),
    });
    opened.add(browser);
    const { page } = browser;
    pages.add(page);
    page.once("close", () => pages.delete(page));
    if (time !== undefined) await page.clock.install({ time });
    await page.goto(address);
    return new Tablet(browser, address);
  }

  get page(): Page {
    return this.browser.page;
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

  /** How the home screen shows somebody: "clocked in", "clocked out" or "on a break". */
  rowOf(name: string, status: string): Locator {
    return this.page.getByRole("button", { name: new RegExp(`^${name}, ${status}`) });
  }

  /** A window confirms each punch. After ten seconds it closes by itself, on a busy machine perhaps unpressed. */
  async seePunch(name: string, status: string): Promise<void> {
    const row = this.rowOf(name, status);
    const done = this.page.getByRole("button", { name: "DONE" });
    await row.or(done).first().waitFor();
    await done.evaluateAll((buttons: readonly HTMLElement[]) => buttons.forEach((button) => button.click()));
    await row.waitFor();
  }

  /** A message goes by itself after some seconds. The page looks out for it: a busy machine might ask too late. */
  async untilTold(message: string, act: () => Promise<void>): Promise<void> {
    const isThere = (text: string) => document.body.textContent.includes(text);
    await Promise.all([this.page.waitForFunction(isThere, message), act()]);
  }

  /**
   * Cuts the line before the page hears of it, as a failing network does. Otherwise its first question may still be answered,
   * and it goes on as if it were connected.
   */
  async setOffline(isOffline: boolean): Promise<void> {
    const context = this.page.context();
    this.line ??= await context.newCDPSession(this.page);
    await this.line.send("Network.emulateNetworkConditionsByRule", {
      matchedNetworkConditions: [
        { urlPattern: "", offline: isOffline, latency: 0, downloadThroughput: -1, uploadThroughput: -1 },
      ],
    });
    const isAnswered = () => fetch("/health").then(Boolean, () => false);
    while (isOffline && (await this.page.evaluate(isAnswered)));
    await context.setOffline(isOffline);
  }

  close(): Promise<void> {
    return this.browser.close();
  }

  /** As when the battery is pulled out. */
  kill(): Promise<void> {
    return this.browser.kill();
  }

  press(...names: readonly string[]): Promise<void> {
    return press(this.page, ...names);
  }
}
