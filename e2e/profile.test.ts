/*
 * Checks that a chosen language belongs to the person and not to the device. One tablet switches
 * Tom to Spanish and shows Priya English. The choice then has to reach the server before the
 * second tablet can show it to Tom.
 */
import { expect, test } from "vitest";
import { openLocation } from "./location";
import { Tablet } from "./tablet";

const { server, open } = await openLocation();
const [tablet, other] = await Promise.all([open("tablet"), open("other")]);

const seeSpanish = async ({ page }: Tablet) => {
  // The weekday has to match in full, and this check and the English one both expect a Thursday.
  await page.getByRole("banner").getByText("jue.", { exact: true }).waitFor();
  await page.getByRole("button", { name: /^Lista: Temperaturas del bufé/ }).waitFor();
};
const seeEnglish = async ({ page }: Tablet) => {
  await page.getByRole("banner").getByText("Thu", { exact: true }).waitFor();
  await page.getByRole("button", { name: /^List: Buffet temperatures/ }).waitFor();
};

test("texts, dates and lists follow the language that somebody picks, there and on other tablets, and nobody else's", async () => {
  await tablet.signIn("Tom Becker", "4444");
  await tablet.openArea("Lists");
  await seeEnglish(tablet);
  await tablet.page.getByRole("button", { name: /Show profile$/ }).click();
  await tablet.press("View Preferred Language: English");
  await tablet.page.getByRole("radio", { name: /Español/ }).click();
  // The button already has its Spanish name, as the choice takes effect at once.
  await tablet.press("Cerrar");
  await seeSpanish(tablet);

  await tablet.press("Cerrar sesión");
  await tablet.signIn("Priya Raman", "3333");
  await seeEnglish(tablet);

  await tablet.page.getByRole("button", { name: /^Harborside Kitchen\./ }).click();
  await tablet.press("Sync Now");
  const findTom = async () => (await server.rows("Person")).find(({ firstName }) => firstName === "Tom");
  // Without this wait the other tablet could sign Tom in before the server knows his language.
  await expect.poll(findTom).toMatchObject({ preferredLanguage: "es" });
  await other.signIn("Tom Becker", "4444");
  await other.page.getByRole("link", { name: "Pestaña Listas" }).click();
  await seeSpanish(other);
});
