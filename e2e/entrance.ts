import type { Page } from "playwright-core";

export async function press(page: Page, ...names: readonly string[]): Promise<void> {
  for (const name of names) await page.getByRole("button", { name, exact: true }).click();
}

/** From then on it opens without a network, and a new version waits until somebody wants it. */
export async function untilInstalled(page: Page): Promise<void> {
  await page.waitForFunction(() => navigator.serviceWorker.controller?.state === "activated");
}

/** From the first screen of a new device to its download. */
export async function connect(page: Page, code: string): Promise<void> {
  await press(page, "Connect to a location", "Enter the location code");
  await page.getByRole("textbox", { name: "Location code" }).fill(code);
  await press(page, "Connect", "Start download");
  await untilInstalled(page);
}

/** From any screen. A phone has its menu in a drawer. */
export async function openArea(page: Page, name: string): Promise<void> {
  const isPhone = (page.viewportSize()?.width ?? 0) < 600;
  if (!isPhone) return page.getByRole("link", { name: `${name} Tab` }).click();
  await press(page, "Main menu");
  // Some say beside their name how much there is to see.
  await page.getByRole("button", { name: new RegExp(`^${name}( \\d+)?$`) }).click();
}

/** From the name to the last digit. The team of the demo location is small enough to choose from at once. */
export async function enterPin(page: Page, name: string, pin: string): Promise<void> {
  await press(page, name);
  for (const digit of pin) await press(page, digit);
  await page.getByRole("button", { name: "1", exact: true }).waitFor({ state: "hidden" });
}

export async function signIn(page: Page, name: string, pin: string): Promise<void> {
  await press(page, "Log in");
  await enterPin(page, name, pin);
}
