import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { LocalServer } from "./localServer";
import { Tablet } from "./tablet";

const folder = mkdtempSync(join(tmpdir(), "kevra-profile-"));
const server = await LocalServer.start(join(folder, "server"));
const open = (profile: string) => Tablet.open({ profile: join(folder, profile), address: server.address });
const [tablet, other] = await Promise.all([open("tablet"), open("other")]);
afterAll(async () => {
  await Promise.all([tablet.close(), other.close()]);
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
});

const seeSpanish = async ({ page }: Tablet) => {
  await page
    .getByRole("banner")
    .getByText(/^(lun|mar|mié|jue|vie|sáb|dom)\.$/)
    .waitFor();
  await page.getByRole("button", { name: /^Lista: Temperaturas del bufé/ }).waitFor();
};
const seeEnglish = async ({ page }: Tablet) => {
  await page
    .getByRole("banner")
    .getByText(/^(Mon|Tue|Wed|Thu|Fri|Sat|Sun)$/)
    .waitFor();
  await page.getByRole("button", { name: /^List: Buffet temperatures/ }).waitFor();
};

test("texts, dates and lists follow the language that somebody picks, there and on other tablets, and nobody else's", async () => {
  await tablet.connect("HARBOR");
  await tablet.signIn("Tom Becker", "4444");
  await tablet.openArea("Lists");
  await seeEnglish(tablet);
  await tablet.page.getByRole("button", { name: /Show profile$/ }).click();
  await tablet.press("View Preferred Language: English");
  await tablet.page.getByRole("radio", { name: /Español/ }).click();
  await tablet.press("Cerrar");
  await seeSpanish(tablet);

  await tablet.press("Cerrar sesión");
  await tablet.signIn("Priya Raman", "3333");
  await seeEnglish(tablet);

  await tablet.page.getByRole("button", { name: /^Harborside Kitchen\./ }).click();
  await tablet.press("Sync Now");
  const findTom = async () => (await server.rows("Person")).find(({ firstName }) => firstName === "Tom");
  await expect.poll(findTom).toMatchObject({ preferredLanguage: "es" });
  await other.connect("HARBOR");
  await other.signIn("Tom Becker", "4444");
  await other.page.getByRole("link", { name: "Pestaña Listas" }).click();
  await seeSpanish(other);
});
