import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { virtualPrinters, virtualProbes, virtualScales } from "../app/platform/virtualDevices";
import { holdClocks } from "./clocks";
import { LocalServer } from "./localServer";
import { measureUntil } from "./measuring";
import { Tablet } from "./tablet";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

const folder = mkdtempSync(join(tmpdir(), "kevra-day-"));
const server = await LocalServer.start(join(folder, "server"));
const time = await server.pass(0);
const open = (screen: "tablet" | "phone") =>
  Tablet.open({ profile: join(folder, screen), address: server.address, screen, time });
const [tablet, phone] = await Promise.all([open("tablet"), open("phone")]);
afterAll(async () => {
  await Promise.all([tablet.close(), phone.close()]);
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
});

const { setOffline, move: moveClocks, pass } = holdClocks(server, [tablet, phone]);
const button = ({ page }: Tablet, name: string | RegExp) => page.getByRole("button", { name });
const submit = async (device: Tablet) => {
  await device.press("Submit");
  await device.page.getByRole("dialog").getByRole("button", { name: "Submit" }).click();
  await device.page.getByText("List submitted").first().waitFor();
};

const changeProbe = (deviceUuid: string, changes: object) =>
  server.post(`${virtualProbes}/set`, { deviceUuid, changes });
const holdProbeInto = (surroundings: number) => changeProbe("virtual-thermometer", { surroundings });
const measure = async (surroundings: number, food: string) => {
  await holdProbeInto(surroundings);
  const recorded = tablet.page.getByRole("alert").getByText(food);
  await measureUntil(server, expect, () => recorded.isVisible());
};

/** The printer with the small labels, and the one with the large ones. */
const KITCHEN_LINE = "192.168.20.41";
const COUNTER = "192.168.20.42";
const putInRoll = (labelsLeft: number | null) =>
  server.post(`${virtualPrinters}/set`, { address: KITCHEN_LINE, changes: { labelsLeft } });
const expectLabels = (count: number, printer = KITCHEN_LINE) => {
  const isThere = async (number: number) =>
    (await fetch(`${server.address}${virtualPrinters}/label/${printer}/${number}`)).ok;
  return expect.poll(async () => [await isThere(count - 1), await isThere(count)]).toEqual([true, false]);
};

const COOLERS = "Cooler and freezer temperatures";
const SOUP = "Roasted tomato soup";

/** Two people share a list, and each sees what the other has answered. */
const readCoolers = async () => {
  await Promise.all([tablet.signIn("Daniel Okafor", "2222"), phone.signIn("Priya Raman", "3333")]);
  await Promise.all([tablet.openList(COOLERS), phone.openList(COOLERS)]);
  await tablet.press("Walk-in cooler Sensor", "Walk-in freezer Sensor", "Fish drawer Sensor");
  await phone.press("Salad station Manual Input", "3", "9", "Record");
  await phone.press("Dessert fridge Sensor", "Bar fridge Sensor");
  // Answers are sent when nobody has entered anything for some seconds.
  await moveClocks(MINUTE);
  await button(phone, /^Fish drawer .*°F$/).waitFor();
  await button(tablet, /^Bar fridge .*°F$/).waitFor();
  await submit(tablet);
};

const measureBuffet = async () => {
  // It could take the other's place.
  await changeProbe("virtual-spare", { isOutOfReach: true });
  await tablet.openList("Buffet temperatures");
  await tablet.press("Cut melon Probe");
  await measure(3, "Cut melon");
  await measure(2, "Smoked salmon");
};

const printLabels = async () => {
  await tablet.openArea("Labels");
  await button(tablet, "Ready to print 2x1").waitFor();
  await putInRoll(8);
  const chowder = tablet.page.getByRole("button", { name: "Clam chowder", exact: true });
  for (let tap = 0; tap < 10; tap++) await chowder.click();
  await expectLabels(8);
  await button(tablet, "Out of labels 2x1").waitFor();
  await chowder.click();
  await tablet.page.getByText(/has no labels left. Put in a new roll/).waitFor();
  await tablet.press("OK");
  await putInRoll(null);
  await expectLabels(10);
  await tablet.press("Sliced tomatoes");
  await expectLabels(11);

  await tablet.press("Grab & go", "Lobster salad, by weight");
  await server.post(`${virtualScales}/set`, { changes: { load: 900 } });
  const weight = tablet.page.getByRole("textbox", { name: "Weight" });
  await measureUntil(server, expect, async () => (await weight.inputValue()) === "1.98");
  await tablet.press("Print");
  await expectLabels(1, COUNTER);
};

const startCooling = async () => {
  await tablet.openArea("Time & Temp");
  await tablet.press("Create list");
  await tablet.page.getByRole("radio", { name: SOUP }).click();
  await tablet.press("Continue");
  await button(tablet, new RegExp(`^List: ${SOUP}.*1/2`)).waitFor();
};
const coolTo70 = async () => {
  await tablet.signIn("Tom Becker", "4444");
  await tablet.openList(SOUP);
  await tablet.press("Temperature Probe");
  await holdProbeInto(19);
  const record = button(tablet, "Record temperature");
  await measureUntil(server, expect, () => record.isEnabled());
  await record.click();
  await tablet.press("Close", "Go back");
  await submit(tablet);
  await button(tablet, new RegExp(`^List: ${SOUP}.*2/2`)).waitFor();
};

const TRUCK = "The truck is clean and cold";

/** What is entered without a network is there at once, and on the other device as soon as there is one. */
const workWithoutNetwork = async () => {
  const { page } = tablet;
  await setOffline(true);
  await button(tablet, /NO INTERNET/).waitFor();
  await moveClocks(4 * HOUR - 5 * MINUTE);
  await tablet.signIn("Tom Becker", "4444");
  await tablet.openList(SOUP);
  await tablet.press("Temperature Manual Input", "3", "9", "Record");
  await submit(tablet);
  await tablet.openArea("Lists");
  await tablet.openList("Receiving a delivery");
  const truck = page.getByRole("checkbox", { name: TRUCK });
  await truck.click();
  await tablet.untilSaved(truck);

  await setOffline(false);
  await phone.press("Back to all lists");
  await phone.openList("Receiving a delivery");
  await expect
    .poll(() => phone.page.getByRole("checkbox", { name: TRUCK }).getAttribute("aria-checked"))
    .toBe("true");
  await tablet.openArea("Time & Temp");
  await button(tablet, new RegExp(`^List: ${SOUP}`)).waitFor({ state: "detached" });
};

/** Reported, photographed and closed without a network. */
const mendFreezer = async () => {
  const { page } = tablet;
  const choose = async (item: string, option: string) => {
    await page.getByRole("group", { name: item }).getByRole("button", { name: "Select" }).click();
    await page.getByRole("radio", { name: option }).click();
  };
  await setOffline(true);
  await tablet.openArea("Work Orders");
  await tablet.press("Create work order");
  await button(tablet, /^Building and plumbing/).click();
  await page.getByRole("textbox", { name: "Title" }).fill("Freezer door hangs");
  await tablet.press("Save");
  await choose("Where is it?", "Prep kitchen");
  await page.getByRole("textbox", { name: "What is wrong?" }).fill("The upper hinge was loose");
  await tablet.press("Photo Take photo button", "Take Picture", "Save");
  await choose("Priority", "High");
  await tablet.press("Close work order");
  await page.getByText("Select a work order.").waitFor();
  await setOffline(false);
  await moveClocks(MINUTE);

  await phone.press("Main menu", "Work Orders", "Back button", "Closed work orders", "Log in with pin");
  await phone.enterPin("Maria Alvarez", "1111");
  await button(phone, /^Freezer door hangs/).click();
  await button(phone, "Item photo result").locator("img").waitFor({ state: "attached" });
  await phone.press("Main menu", "Lists");
};

const lookBack = async () => {
  const { page } = tablet;
  await tablet.openArea("Lists");
  await tablet.signIn("Maria Alvarez", "1111");
  await tablet.press("Back button", "Today");
  await button(tablet, new RegExp(`^List: ${COOLERS}.*Submitted`)).click();
  await page
    .getByText(/^Daniel Okafor/)
    .first()
    .waitFor();
  await tablet.openArea("Reports");
  await tablet.press("Daily Sanitization Report");
  await page
    .frameLocator('iframe[title="Daily Sanitization Report"]')
    .getByText(/^Old Mill Kitchen: \d of \d cleaning lists are done today/)
    .waitFor();
  await tablet.press("Close");
};

const planTomorrow = async () => {
  await tablet.openArea("Settings");
  for (const name of [/^Lists /, /^List Schedules /, /^Cooling log/]) await button(tablet, name).click();
  await tablet.press("Schedule lists");
  await button(tablet, /^Display at/).click();
  await tablet.press("AM or PM: later", "SAVE");
  await button(tablet, /^Cooling log \d AM/).waitFor();
};

test("a kitchen gets through its day, and its manager plans the next", async () => {
  await Promise.all([tablet.connect("MILL"), phone.connect("MILL")]);
  await readCoolers();
  await measureBuffet();
  await printLabels();
  await startCooling();
  await pass(2 * HOUR - 5 * MINUTE);
  await coolTo70();
  await workWithoutNetwork();
  await mendFreezer();
  await pass(6 * HOUR);
  await lookBack();
  await planTomorrow();
  await pass(13 * HOUR);
  await button(phone, /^Old Mill Kitchen\./).click();
  await phone.press("Sync Now", "Close");
  await button(phone, /^List: Cooling log .*, \d:00 pm/).waitFor();
});
