import type { Page } from "playwright-core";

export async function press(page: Page, ...names: readonly string[]): Promise<void> {
  for (const name of names) await page.getByRole("button", { name, exact: true }).click();
}

/** From the first screen of a new device to its download. */
export async function connect(page: Page, code: string): Promise<void> {
  await press(page, "Connect to a location", "Enter the location code");
  await page.getByRole("textbox", { name: "Location code" }).fill(code);
  await press(page, "Connect", "Start download");
}
