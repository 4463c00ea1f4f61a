import { test } from "vitest";
import { openLocation } from "./location";

const { open } = await openLocation();
const tablet = await open("tablet");

const openFolder = async (name: string) => {
  const { page } = tablet;
  await page.getByRole("link", { name: "Library" }).click();
  for (const title of ["Training", name])
    await page.getByRole("button", { name: new RegExp(`^${title}`) }).click();
};

test("documents and pictures open without a connection, also after a reload", async () => {
  const { page } = tablet;
  await openFolder("Manuals");
  await page.getByRole("button", { name: "Dishwasher, File button" }).waitFor();
  await openFolder("Films and pictures");
  const picture = page.getByRole("button", { name: "Sanitizer colors, File button" });
  await picture.waitFor();
  await page.evaluate(() => navigator.serviceWorker.ready);

  await tablet.setOffline(true);
  await page.reload();
  await openFolder("Films and pictures");
  await picture.click();
  await page.getByRole("img", { name: "Sanitizer colors" }).waitFor();
  await tablet.press("Close");

  await openFolder("Manuals");
  await page.getByRole("button", { name: "Dishwasher, File button" }).click();
  await page
    .getByRole("document", { name: "Dishwasher" })
    .getByText("Close the drain")
    .first()
    .waitFor({ state: "attached" });
});
