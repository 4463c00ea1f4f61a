import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { updatePersonalGraphQLToken } from "../../state/auth/personAuth";
import { ben, makersToken } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { AppShell } from "./AppShell";

test("only an admin of the maker gets to the tools, and stays there for as long as they are signed in", async () => {
  await page.viewport(1280, 800);
  const { store, signIn, signOut } = drawScreen(<AppShell />, { path: "/developer" });
  const { history } = store;
  const home = page.getByRole("link", { name: "Home Tab" });
  const isHome = async () => {
    await expect.poll(() => history.location.pathname).toBe("/home");
    await expect.element(home).toHaveAttribute("aria-current", "page");
  };
  const tools = page.getByRole("navigation", { name: "Tools" });
  await isHome();
  signIn(ben);
  history.push("/developer/system");
  await isHome();

  signIn();
  store.dispatch(updatePersonalGraphQLToken(makersToken));
  history.push("/developer");
  await expect.element(tools).toBeVisible();
  signOut();
  await isHome();
  expect(tools.query()).toBeNull();
});
