/*
 * Draws the links in a browser with prepared answers and checks what people see and what is left
 * behind. The tests cover the number of links, the room for names on a phone and a tablet, and the
 * visit to a site with its cookies, its warning and its end at sign-out.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { cookies } from "../../platform/cookies";
import { deviceAuthResponse, DeviceMode } from "../../state/auth/deviceAuth";
import { drawScreen } from "../../testing/screen";
import { ExternalLinks } from "./ExternalLinks";

/**
 * Seven are one more than the bar shows. The third has an icon name that doesn't exist, which
 * makes it show its name where the others show only an icon.
 */
const links = Array.from({ length: 7 }, (_, index) => ({
  id: `${index}`,
  name: `Shop ${index}`,
  uri: "https://shop.example",
  iconName: index === 2 ? "unheard-of" : "cart-outline",
}));
/**
 * Finds a link also when only its icon is drawn, because the name is in its label.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

// Sets the phone's size again before each test, since one of them changes it.
beforeEach(() => page.viewport(390, 844));

test("the first six links of the company are there", async () => {
  drawScreen(<ExternalLinks />, { answers: { externalLinks: links } });
  await expect.element(button("Shop 5")).toBeVisible();
  await expect.element(button("Shop 6")).not.toBeInTheDocument();
});

test("on a phone two links have room for their names, and of three those that no icon tells apart", async () => {
  const { answers, changeRows } = drawScreen(<ExternalLinks />, {
    answers: { externalLinks: links.slice(0, 2) },
  });
  await expect.element(page.getByText("Shop 0")).toBeVisible();
  // Two links are the most that keep their names on a small device. With the third, Shop 0 shrinks
  // to its icon, and Shop 2 keeps its text for want of one.
  answers.externalLinks = links.slice(0, 3);
  await changeRows();
  await expect.element(button("Shop 2")).toBeVisible();
  await expect.element(page.getByText("Shop 0")).not.toBeInTheDocument();
  await expect.element(page.getByText("Shop 2")).toBeVisible();
});

test("a tablet has room for names also where the browser's bars take some of its height", async () => {
  await page.viewport(1280, 672);
  // Five is the limit for landscape; in portrait it is four, and the names would be gone.
  drawScreen(<ExternalLinks />, { answers: { externalLinks: links.slice(0, 5) } });
  await expect.element(page.getByText("Shop 4")).toBeVisible();
});

test("whoever leaves a link on a shared device leaves no account behind, and can always leave", async () => {
  // The rejection shows that the dialog closes even if the cookies can't be cleared.
  const clear = vi.spyOn(cookies, "clear").mockRejectedValue(new Error("no such store"));
  const { signIn } = drawScreen(<ExternalLinks />, { answers: { externalLinks: links } });
  const visit = async () => {
    await button("Shop 0").click();
    await expect.element(page.getByRole("dialog", { name: "Shop 0" })).toBeVisible();
    await button("Close").click();
    await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  };
  // The first visit happens with nobody signed in and clears once. The second happens after
  // `signIn`, so the count must still be one.
  await visit();
  expect(clear).toHaveBeenCalledOnce();
  signIn();
  await visit();
  expect(clear).toHaveBeenCalledOnce();
});

// The last value is how often the request to log out is expected on the page.
test.each([
  ["on a shared device people are asked to log out of a site", DeviceMode.Shared, 1],
  ["on their own one they may stay logged in", DeviceMode.Personal, 0],
])("%s", async (_name, deviceMode, times) => {
  const { store } = drawScreen(<ExternalLinks />, { answers: { externalLinks: links } });
  store.dispatch(deviceAuthResponse({ deviceMode }));
  await button("Shop 0").click();
  // Waits until the page is drawn; otherwise the count of 0 below could pass merely because
  // nothing is there yet.
  await expect.element(page.getByText("This page opens in your browser.")).toBeVisible();
  expect(page.getByText("If you log in there, log out again before you leave.").elements()).toHaveLength(
    times,
  );
});

test("a site that somebody has opened goes with them", async () => {
  const { signIn, signOut } = drawScreen(<ExternalLinks />, { answers: { externalLinks: links } });
  signIn();
  await button("Shop 0").click();
  await expect.element(page.getByRole("dialog", { name: "Shop 0" })).toBeVisible();
  // Nobody presses Close here: the sign-out alone has to end the dialog.
  signOut();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
