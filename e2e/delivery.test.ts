import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, afterEach, expect, test } from "vitest";
import { LocalServer } from "./localServer";
import { SCREENS, Tablet } from "./tablet";

const folder = mkdtempSync(join(tmpdir(), "kevra-delivery-"));
let server: LocalServer;

let tablet: Tablet;

afterEach(async () => {
  await tablet.close();
  await server.stop();
});
afterAll(() => rmSync(folder, { recursive: true, force: true }));

/** What the server has of the newest answer to an item. */
const readAnswer = async (text: string) => {
  const templates = await server.rows("ItemTemplate");
  const id = templates.find((template) => template.text === text)?.id;
  const answers = (await server.rows("ItemResult")).filter(
    ({ itemTemplateId, completionTime }) => itemTemplateId === id && completionTime !== null,
  );
  return answers.toSorted((a, b) => Number(b.completionTime) - Number(a.completionTime))[0];
};

test.each(Object.keys(SCREENS) as (keyof typeof SCREENS)[])(
  "warm fish is measured, acted upon, photographed and signed for without a network, on a %s",
  async (screen) => {
    server = await LocalServer.start(join(folder, `${screen} server`));
    tablet = await Tablet.open({ profile: join(folder, screen), address: server.address, screen });
    const { page } = tablet;
    await tablet.connect("HARBOR");
    await tablet.signIn("Daniel Okafor", "2222");
    await tablet.openList("Receiving a delivery");
    await server.stop();

    await tablet.press("Warmest box on the truck Manual Input", "5", "2", "Record");
    await tablet.press("Required action");
    await page.getByRole("radio", { name: "Yes" }).click();
    await tablet.press("Warmest food inside Manual Input", "3", "8", "Record");
    for (const box of await page.getByRole("checkbox").all()) await box.click();
    await tablet.press("Submit");
    await page.getByRole("dialog").getByRole("button", { name: "Submit" }).click();
    await page.getByText("List submitted").waitFor();

    // The list that asked for the action is there again.
    await page.getByRole("heading", { name: "Receiving a delivery" }).first().waitFor();
    await tablet.press("Photo of the invoice Take photo button", "Take Picture", "Save");
    await page.getByRole("button", { name: "Item photo result" }).waitFor();
    await tablet.press("Signed by the driver Sign");
    await page.getByRole("img", { name: "Signature Pad" }).click();
    await tablet.press("DONE");
    await page.getByRole("button", { name: "Signed by the driver Signed" }).waitFor();
    expect(await page.getByRole("button", { name: "Required action" }).count()).toBe(0);

    await server.start();
    await page.getByRole("button", { name: /^Harborside Kitchen\./ }).click();
    await tablet.press("Sync Now");
    const read = async (text: string) => (await readAnswer(text))?.resultDouble;
    await expect.poll(() => read("Warmest box on the truck"), { timeout: 30_000 }).toBe(52);
    await expect.poll(() => read("Warmest food inside")).toBe(38);
    await expect.poll(async () => (await readAnswer("Signed by the driver"))?.resultText).toMatch(/^\[\[\[/);
    const photos = async () => {
      const answer = await readAnswer("Photo of the invoice");
      const files = await server.rows("File");
      return files.filter(({ itemResultId, uploaded }) => itemResultId === answer?.id && uploaded).length;
    };
    await expect.poll(photos, { timeout: 30_000 }).toBe(1);
  },
);
