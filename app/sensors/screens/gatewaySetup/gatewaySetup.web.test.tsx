/*
 * Drives the gateway set-up in a browser, from the "Add" button to the closed dialog, with virtual
 * Bluetooth gateways and a fake network. Before each test a new screen is drawn, an admin signs in
 * and the dialog opens, so the tests start at the list of gateways. `change` alters how a virtual
 * gateway behaves and takes that back when the test ends, so that the next test isn't affected.
 * The last test needs none of this and only checks how addresses are read.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { commands, page } from "vitest/browser";
import { isDeviceConnected, selectGroup } from "../../../bluetooth/state/ble";
import { Button } from "../../../components";
import { isVirtual } from "../../../platform/bluetoothLowEnergy/virtualDriver.web";
import { failing } from "../../../testing/answers";
import { stopClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { useSensorNavigation } from "../../components/useSensorNavigation";
import { sensorsModules } from "../../modules";
import { SENSOR_HUB_GROUP_ID } from "../../state/gatewaySetup";
import { getMacAddress, insertColons } from "./macAddress";

/**
 * Declares only the type. Vitest runs such commands on its server, outside the browser.
 */
declare module "vitest/browser" {
  interface BrowserCommands {
    setProbe(deviceUuid: string, changes: object): Promise<void>;
  }
}

// The virtual gateways belong to the server of these tests.
vi.hoisted(() => Object.assign(globalThis, { __SERVER_URL__: location.origin }));

const network = fakeNetwork();
/**
 * These are device ids, not the addresses in the list. The first gateway appears there as
 * "6A:1B:2C:3D:4E:5F", the second with 60 at the end.
 */
const [NEW, OLDER] = ["virtual-gateway", "virtual-older-gateway"];
const admin = { ...ana, isCompanyAdmin: true };
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
const text = (words: string | RegExp) => page.getByText(words);
const field = (name: string) => page.getByRole("textbox", { name, exact: true });
const isTitled = (name: string) => expect.element(page.getByRole("heading", { name })).toBeVisible();

const Sensors = () => {
  const { toAddBluetoothGateway } = useSensorNavigation();
  return <Button onPress={toAddBluetoothGateway}>Add</Button>;
};

let screen: TestScreen;
beforeEach(async () => {
  screen = drawScreen(<Sensors />, { modules: sensorsModules });
  screen.signIn(admin);
  await button("Add").click();
});

/**
 * Works for flags that are normally false: `{ refusesWrites: true }` is taken back with `{
 * refusesWrites: false }`. A test may also switch a flag off earlier by a second call.
 */
const change = async (hub: string, changes: object) => {
  await commands.setProbe(hub, changes);
  const asBefore = Object.fromEntries(Object.keys(changes).map((name) => [name, false]));
  onTestFinished(() => commands.setProbe(hub, asBefore));
};
/**
 * Asks the store, since `FailedPage` doesn't announce that the gateway has turned up.
 */
const isNear = (hub: string) =>
  expect.poll(() => selectGroup(screen.store.state, SENSOR_HUB_GROUP_ID)).toContain(hub);
/**
 * A press before the gateway is found would leave `FailedPage` open, so this waits first.
 */
const tryAgain = async (hub: string) => {
  await isNear(hub);
  await button("Try Again").click();
};
/**
 * The title alone isn't enough, as "Hub Connection Error" comes with the codes 4, 9 and 10 in the
 * first test.
 */
const fails = async (title: string, code: number) => {
  await isTitled(title);
  await expect.element(text(`Error: ${code}`)).toBeVisible();
};
/**
 * The field's name joins its label and its text, as in "Network: Café Harbor", so a pattern finds
 * it whatever is chosen.
 */
const chooseNetwork = async (name: string, password: string) => {
  await button(/^Network: /).click();
  await page.getByRole("menuitem", { name }).click();
  await field("Password").fill(password);
  await button("Continue").click();
};

// The failures come in the order of the steps: 4 when the gateway refuses writes, 2 for a wrong
// password, 9 when it is out of reach and 10 when the server doesn't save. One dialog stays open
// throughout, so what was typed has to outlast them.
test("a gateway is set up, though each step fails once", async () => {
  await change(NEW, { refusesWrites: true });
  await button("6A:1B:2C:3D:4E:5F").click();
  await fails("Hub Connection Error", 4);
  expect(await findFlaws(document.body)).toEqual([]);
  await change(NEW, { refusesWrites: false });
  await tryAgain(NEW);

  await chooseNetwork("Café Harbor", "creme brulee");
  await fails("Network Connection Error", 2);
  // No wait is needed here: the gateway is still connected after the wrong password, so no new
  // search has begun.
  await button("Back").click();
  await expect.element(field("Password")).toHaveValue("creme brulee");
  expect(await findFlaws(document.body)).toEqual([]);
  await field("Password").fill("crème brûlée");
  await button("Continue").click();

  await isTitled("Name Gateway");
  await expect.element(button("Connect")).toBeDisabled();
  // Nothing is pressed after this. Losing the gateway is enough to bring up the failure.
  await change(NEW, { isOutOfReach: true });
  await fails("Hub Connection Error", 9);
  // Pressed while the gateway is still away, to see that the page stays and says that it is
  // searching.
  await button("Try Again").click();
  await expect.element(text("Looking for the gateway…")).toBeVisible();
  await change(NEW, { isOutOfReach: false });
  await tryAgain(NEW);
  await field("Name").fill("Cellar");

  network.answer = graphQLServer({ configureSensorHub: failing("No") });
  await button("Connect").click();
  await fails("Hub Connection Error", 10);
  // Begins after the refused save, so it holds only what reaches the second answer.
  const inputs: unknown[] = [];
  network.answer = graphQLServer({
    configureSensorHub: ({ input }: { readonly input: object }) => {
      inputs.push(input);
      return { sensorHub: { name: "Cellar" } };
    },
  });
  // Somebody else has signed in meanwhile.
  screen.signIn(ben);
  await tryAgain(NEW);
  await expect.element(text("Sensors can only be setup by device admins.")).toBeVisible();
  // The missing right has led back to the name step, which is why "Connect" is pressed and not
  // "Try Again".
  screen.signIn(admin);
  await button("Connect").click();
  await isTitled("Success");
  // The single entry shows that Ben's try sent nothing. The address arrives in lower case, though
  // the list shows capitals.
  expect(inputs).toMatchObject([
    { macAddress: "6a:1b:2c:3d:4e:5f", name: "Cellar", serialNumber: "KG-20417" },
  ]);
  await button("Done").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // The success page disconnects the gateway by itself.
  await expect.poll(() => isDeviceConnected(screen.store.state, NEW)).toBe(false);
  expect(screen.store.errors).toEqual([]);
});

// First leaves a failure and a switched-off adapter behind, then opens the dialog again, where
// neither may get in the way.
test("an older gateway joins a hidden network once it has a token, whatever came of the last set-up", async () => {
  await change(NEW, { refusesWrites: true });
  await button("6A:1B:2C:3D:4E:5F").click();
  await fails("Hub Connection Error", 4);
  // Sent to the store by hand. `FailedPage` shows this obstacle without any press.
  screen.store.dispatch({ type: "BLE_POWERED_OFF", payload: {} });
  await expect.element(text("Bluetooth appears to be off on this device.")).toBeVisible();
  await button("Close").click();
  await button("Add").click();
  await button("6A:1B:2C:3D:4E:60").click();
  await button(/^Network: /).click();
  await page.getByRole("menuitem", { name: "+ Add Network" }).click();
  await field("Network name").fill("Storeroom");
  await field("Password").fill("onions");
  await button("Continue").click();
  await field("Name").fill("Storeroom");
  await button("Connect").click();
  // Nobody answers, so there is no reason to show.
  await isTitled("Hub Connection Error");
  await expect.element(text(/^Error:/)).not.toBeInTheDocument();
  // This gateway has no serial number, so the progress page asks for a token and doesn't run the
  // `configureSensorHub` mutation.
  network.answer = () => Response.json({ data: { sensorHub: { token: "let me in" } } }, { status: 201 });
  await tryAgain(OLDER);
  await isTitled("Success");
});

test("when somebody else comes in the middle, the password is gone and the rest is there", async () => {
  await button("6A:1B:2C:3D:4E:5F").click();
  await button(/^Network: /).click();
  await page.getByRole("menuitem", { name: "Café Harbor" }).click();
  await field("Password").fill("crème brûlée");
  // The dialog stays open through the change of user, and only the password is cleared.
  screen.signIn(ben);
  await expect.element(field("Password")).toHaveValue("");
  await expect.element(button("Network: Café Harbor")).toBeVisible();
});

test("a search that finds nothing ends, and another one can begin", async () => {
  const time = stopClock();
  await change(NEW, { isOutOfReach: true });
  await change(OLDER, { isOutOfReach: true });
  await expect.poll(() => [NEW, OLDER].some(isVirtual)).toBe(false);
  // The dialog opened before the test has already searched, so it is opened anew once both
  // gateways are away.
  await button("Close").click();
  await button("Add").click();
  await expect.element(page.getByRole("progressbar", { name: "Looking for gateways" })).toBeVisible();
  await time.until(
    expect.element(text(/^Discovery finished, no gateways found\. Try resetting/)).toBeVisible(),
  );
  // Calls the command directly, since `change` has already arranged for the flag to be taken back.
  await commands.setProbe(NEW, { isOutOfReach: false });
  await button("Search again").click();
  await expect.element(button("6A:1B:2C:3D:4E:5F")).toBeVisible();
});

test("a gateway's address stands in its service data", () => {
  const address = (serviceData: Readonly<Record<string, string>>) =>
    getMacAddress({ advertisement: { serviceUUIDs: [], serviceData } });
  // The first six digits, "010203", are skipped, the next twelve are the address, and "9900" is
  // left over.
  expect(address({ "00006161-0000": "0102036a1b2c3d4e5f9900" })).toBe("6A:1B:2C:3D:4E:5F");
  // Only four digits follow the first six, and a part of an address counts as none.
  expect(address({ "00006161-0000": "0102036a1b" })).toBe("");
  // The data is the same, but the service's id doesn't contain "6161".
  expect(address({ "0000fe79-0000": "0102036a1b2c3d4e5f9900" })).toBe("");
  expect(getMacAddress({})).toBe("");
  // An odd last digit stands alone and isn't dropped.
  expect(insertColons("12345")).toBe("12:34:5");
});
