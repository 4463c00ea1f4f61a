/*
 * Changes the people of a location on one tablet and checks the effect on another. The office adds
 * Nora and deletes Tom, and the kitchen has to show both changes before Nora signs in there with
 * her new PIN. Both tablets belong to the same server, which carries the changes across.
 */
import { test } from "vitest";
import { openLocation } from "./location";
import { typeWithThumbs } from "./thumbs";

const { open } = await openLocation();
const [office, kitchen] = await Promise.all([open("office"), open("kitchen")]);

test("somebody new signs in on the other tablet, and somebody who has left can't", async () => {
  await office.signIn("Maria Alvarez", "1111");
  const { page } = office;
  await page.getByRole("link", { name: "People" }).click();
  await office.press("New Person");
  const entries = { "First name": "Nora", "Last name": "Quist", PIN: "4242" };
  for (const [name, text] of Object.entries(entries)) await page.getByRole("textbox", { name }).fill(text);
  await page.getByRole("button", { name: /^View Roles/ }).click();
  await page.getByRole("checkbox", { name: "Kitchen" }).click();
  await page.getByRole("dialog", { name: "Roles" }).getByRole("button", { name: "Close" }).click();
  await office.press("Save");

  // Nora's button shows that saving is done, before Tom's entry is opened.
  await page.getByRole("button", { name: /^Nora Quist/ }).waitFor();
  await page.getByRole("button", { name: /^Tom Becker/ }).click();
  await office.press("Options", "Delete", "Yes, Delete");

  await kitchen.press("Log in");
  await kitchen.page.getByRole("button", { name: "Nora Quist" }).waitFor();
  // The names are already on the screen, so Tom has to vanish from them without another press.
  await kitchen.page.getByRole("button", { name: "Tom Becker" }).waitFor({ state: "detached" });
  await kitchen.press("Nora Quist");
  // The keys have to be there before typing starts.
  await kitchen.page.getByRole("button", { name: "4", exact: true }).waitFor();
  await typeWithThumbs(kitchen.page, "4242");
  await kitchen.page.getByText("Welcome Nora").waitFor();
});
