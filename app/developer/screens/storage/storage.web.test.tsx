import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { darkTheme } from "../../../components";
import { REMOTE_CONSOLE_SERVICE } from "../../../core/logging/remoteConsoleConfig";
import { SecureStorage } from "../../../credentials/secureStorage";
import { keyValue } from "../../../platform/keyValue";
import { secureStore } from "../../../platform/secureStore";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen } from "../../../testing/screen";
import AsyncStorageTools from "./AsyncStorageTools";
import SecureStorageTools from "./SecureStorageTools";

const button = (name: string) => page.getByRole("button", { name, exact: true });
const cells = () =>
  page
    .getByRole("cell")
    .all()
    .map((cell) => cell.element().textContent);

beforeEach(() => keyValue.clear());

test("values are cut, whole on demand, and changed unless the application was faster", async () => {
  await keyValue.set("NAVIGATION", `/lists/${"1".repeat(100)}`);
  const { place, show, signIn, signOut } = drawScreen(<AsyncStorageTools />);
  signIn();
  await expect.poll(() => cells()[1]).toMatch(/^\/lists\/1+…$/);
  expect(await findFlaws(place)).toEqual([]);
  show(darkTheme);
  expect(await findFlaws(place)).toEqual([]);

  await button("Show NAVIGATION").click();
  const field = page.getByRole("textbox", { name: "Value" });
  await expect.element(field).toHaveValue(`/lists/${"1".repeat(100)}`);
  await field.fill("/labels");
  await button("Save").click();
  await expect.poll(() => cells()[1]).toBe("/labels");

  await button("Show NAVIGATION").click();
  await field.fill("/home");
  await keyValue.set("NAVIGATION", "/schedule");
  await button("Save").click();
  await expect.element(page.getByText(/has changed this value meanwhile/)).toBeVisible();
  expect(await keyValue.get("NAVIGATION")).toBe("/schedule");

  await button("Close").click();
  await expect.element(button("Keep editing")).toBeVisible();
  await expect.element(button("Log out")).not.toBeInTheDocument();
  signOut();
  await expect.element(field).not.toBeInTheDocument();
});

test("secrets are never shown, and an entry is deleted after a question", async () => {
  await keyValue.set("REMOTE_CONSOLE_CONFIG", JSON.stringify({ host: "10.0.0.2", token: "opens it" }));
  drawScreen(<AsyncStorageTools />);
  await button("Show REMOTE_CONSOLE_CONFIG").click();
  const drawer = page.getByRole("dialog");
  await expect.element(drawer.getByText(/10\.0\.0\.2/)).toBeVisible();
  expect(document.body.innerHTML).not.toContain("opens it");
  await expect.element(drawer.getByRole("textbox")).not.toBeInTheDocument();
  await drawer.getByRole("button", { name: "Close" }).click();

  await button("Delete REMOTE_CONSOLE_CONFIG").click();
  await button("Delete").click();
  await expect.element(page.getByText("The storage is empty.")).toBeVisible();
});

test("the secure storage tells where secrets lie, or that it could not be read", async () => {
  const getAllItems = vi.spyOn(SecureStorage, "getAllItems").mockRejectedValueOnce(new Error("Locked"));
  drawScreen(<SecureStorageTools />);
  await expect.element(page.getByText("The secure storage could not be read.")).toBeVisible();
  getAllItems.mockResolvedValue([
    [
      { service: "Kevra", key: "harbor", value: "opens the harbor" },
      { service: "Kevra", key: "mill", value: "" },
    ],
  ]);
  await secureStore.set("harbor", "opens the console", REMOTE_CONSOLE_SERVICE);
  await button("Retry").click();
  const mask = "••••••••";
  await expect
    .poll(cells)
    .toEqual(["Kevra", "harbor", mask, "Kevra", "mill", "", "KevraRemoteConsole", "harbor", mask]);
});
