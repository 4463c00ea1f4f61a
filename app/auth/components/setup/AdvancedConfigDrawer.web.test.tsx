import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../../components";
import { selectDeviceAuthState } from "../../../state/auth/deviceAuth";
import { drawScreen } from "../../../testing/screen";
import { AdvancedConfigDrawer } from "./AdvancedConfigDrawer";

test("another server is kept as its requests need it, and the usual one as none", async () => {
  const { store } = drawScreen(null);
  const choose = async (server: string, address?: string) => {
    PromisePortal.showPortal(AdvancedConfigDrawer);
    await page.getByRole("radio", { name: server }).click();
    if (address) await page.getByRole("textbox", { name: "URL" }).fill(address);
    await page.getByRole("button", { name: "Close" }).click();
    await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
    return selectDeviceAuthState(store.getState()).customDomain;
  };

  expect(await choose("Custom", " https://kitchen.test/ ")).toBe("https://kitchen.test");
  expect(await choose("Production")).toBeNull();
});
