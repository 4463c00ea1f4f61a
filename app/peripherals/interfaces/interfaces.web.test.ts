/*
 * Prints from a real browser page on virtual printers over Wi-Fi, USB and Bluetooth LE. The
 * manager runs in the page, and the labels are read back from the test server through commands.
 * USB goes through a replacement for the browser's own object, which passes the bytes to a virtual
 * printer. USB and BLE printers have to be chosen inside a tap before a search can find them. Time
 * is real here, so the tests poll until a state or a label appears.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { commands, userEvent } from "vitest/browser";
import { bluetoothLowEnergy } from "../../platform/bluetoothLowEnergy";
import { usb } from "../../platform/usb";
import { openVirtualDevice, virtualPrinters } from "../../platform/virtualDevices";
import { send } from "../deviceManager/send";
import { runDeviceManager } from "../deviceManager/testDeviceManager.node";
import type { InterfaceKey } from "../interfaceTypes";
import { startDiscovery } from "../state/deviceManager";
import { allDevices, allInterfacesStatus } from "../state/devices";
import { testMessage } from "../zebra/testMessage";
import { interfaces } from "./interfaces";

/**
 * Types for the two commands, which the page calls but the test server carries out.
 */
declare module "vitest/browser" {
  interface BrowserCommands {
    takeLabels(): Promise<readonly string[]>;
    offerOverBluetooth(): Promise<void>;
  }
}

/** Chromium has no stand-in for a USB device, so the page has one in place of the browser's own. */
const sockets = vi.hoisted(() => {
  // The server of these tests has the printer.
  Object.assign(globalThis, { __SERVER_URL__: location.origin });
  // The devices people have allowed. getDevices tells only these, so a printer that is plugged in
  // but not chosen stays unseen.
  const chosen: object[] = [];
  const browser = Object.assign(new EventTarget(), {
    inSocket: undefined as object | undefined,
    getDevices: async () => chosen,
    // Fails as a closed dialog does, both outside a tap and when nothing is plugged in.
    async requestDevice() {
      if (!navigator.userActivation.isActive || !browser.inSocket)
        throw new DOMException("Nothing was chosen");
      chosen.push(browser.inSocket);
      return browser.inSocket;
    },
  });
  // The hoisted block runs before the imports, so modules that look at navigator.usb while loading
  // already meet this object.
  Object.defineProperty(Navigator.prototype, "usb", { configurable: true, get: () => browser });
  return browser;
});

/** A printer at a cable. What it is told takes the way of the page. */
function createUsbPrinter() {
  let line: WebSocket;
  // Answers wait here in their order until transferIn takes them, one for each call.
  const said: ArrayBuffer[] = [];
  // Both directions can have number 1, as USB counts its in and out endpoints separately.
  const endpoint = (direction: "in" | "out") => ({ endpointNumber: 1, direction, type: "bulk" });
  return {
    vendorId: 0x0a5f,
    productId: 1,
    serialNumber: "D8J202100041",
    manufacturerName: "Zebra",
    opened: false,
    configuration: {
      interfaces: [
        {
          interfaceNumber: 0,
          alternate: { interfaceClass: 7, endpoints: [endpoint("out"), endpoint("in")] },
        },
      ],
    },
    async open() {
      line = openVirtualDevice(`${virtualPrinters}/192.168.20.41?port=9100`);
      // Listens before waiting for the connection, so the first answer cannot slip by.
      line.addEventListener("message", ({ data }) => said.push(data as ArrayBuffer));
      // A WebSocket throws when something is sent while it is still connecting, so open ends only
      // once it is ready.
      await new Promise((resolve) => line.addEventListener("open", resolve));
      this.opened = true;
    },
    claimInterface: async () => {},
    async close() {
      this.opened = false;
      line.close();
    },
    async transferOut(_endpoint: number, bytes: BufferSource) {
      line.send(bytes as Uint8Array<ArrayBuffer>);
      return { status: "ok", bytesWritten: bytes.byteLength };
    },
    async transferIn() {
      // Polls until the printer has said something, and rejects if that takes too long. A read
      // therefore never returns empty-handed.
      await vi.waitFor(() => expect(said).not.toEqual([]));
      return { status: "ok", data: new DataView(said.shift() ?? new ArrayBuffer()) };
    },
  };
}

let manager: ReturnType<typeof runDeviceManager>;
beforeEach(() => {
  manager = runDeviceManager(interfaces);
});
afterEach(() => {
  expect(manager.errors).toEqual([]);
  manager.stop();
});

const state = () => manager.store.getState();
const theDevice = () => Object.values(allDevices(state()))[0] ?? expect.fail("Nobody knows it");
/**
 * An interface can be searched once its set-up is done, which shows as WAITING.
 */
const untilReady = (key: InterfaceKey) =>
  vi.waitFor(() => expect(allInterfacesStatus(state())[key]).toBe("WAITING"));
/** A busy machine may need several searches. */
const find = (key: InterfaceKey, device: object) =>
  vi.waitFor(() => {
    // Runs on every poll, but starts a search only when none is running. If one ends without the
    // device, the next poll starts another.
    if (state().deviceManager.status === "WAITING") manager.store.dispatch(startDiscovery(2000, [key]));
    expect(theDevice()).toMatchObject(device);
  });
const print = (key: InterfaceKey, text: string) =>
  manager.run(() =>
    send(theDevice().id, [{ body: testMessage(text, {}), code: "ZEBRA_COMMAND" }], {
      desiredInterfaceKeys: [key],
      jobType: "PrintJob",
    }),
  );

/** Browsers open their dialogs only inside a tap. */
async function tap<Outcome>(work: () => Promise<Outcome> | undefined): Promise<Outcome | undefined> {
  const button = document.body.appendChild(document.createElement("button"));
  button.textContent = "Find devices";
  const outcome = new Promise<Outcome | undefined>((resolve, reject) => {
    // The work is called directly in the click handler, while the browser still counts the tap as
    // the user's. Waiting for something first could lose that.
    button.addEventListener("click", () => void Promise.resolve(work()).then(resolve, reject));
  });
  // A real click through the test driver, because one made by script does not count as a user's
  // act.
  await userEvent.click(button);
  button.remove();
  return outcome;
}

it("a page finds the virtual printer of its server, and prints on it", async () => {
  await untilReady("WiFi");
  await find("WiFi", { ipAddress: "192.168.20.41", dpi: 203 });
  expect(await print("WiFi", "through the page")).toEqual({ iface: "WiFi" });
  await vi.waitFor(async () => expect(await commands.takeLabels()).toEqual(["through the page"]));
});

it("a printer at a cable is chosen once, and prints from then on", async () => {
  await untilReady("USB");
  // Nothing is plugged in yet, so the request throws and the choice comes back as false. With the
  // printer in place, the same tap gives true.
  expect(await tap(() => usb.choose?.())).toBe(false);
  sockets.inSocket = createUsbPrinter();
  expect(await tap(() => usb.choose?.())).toBe(true);
  // The firmware is known only because the printer was asked over the cable and answered.
  await find("USB", { connected: ["USB"], firmware: "V93.21.26Z" });
  expect(await print("USB", "through the cable")).toEqual({ iface: "USB" });
  await vi.waitFor(async () => expect(await commands.takeLabels()).toEqual(["through the cable"]));
});

it("a printer nearby is chosen once, found by every search, and prints", async () => {
  await commands.offerOverBluetooth();
  bluetoothLowEnergy.init();
  const choose = () => tap(() => bluetoothLowEnergy.choose?.("printer"));
  expect(await choose()).toBe(true);
  // Once the page was loaded anew, the browser no longer tells the name. People may choose it again all the same.
  const { bluetooth } = navigator as unknown as Record<
    "bluetooth",
    { getDevices(): Promise<readonly object[]> }
  >;
  // An own property hides the name that the browser's prototype would give, for each device
  // already allowed.
  for (const device of await bluetooth.getDevices()) Object.defineProperty(device, "name", { value: "" });
  expect(await choose()).toBe(true);
  // Has BLE set up again, since the manager started before the printer was chosen.
  manager.store.dispatch({ type: "INIT", payload: ["BLE"] });
  await untilReady("BLE");
  // Looks for the interface alone, as there is no name left to go by.
  await find("BLE", { interfaces: ["BLE"] });
  // 16 characters a hundred times make 1600, too many for a single BLE write, so the label has to
  // travel in pieces.
  const text = "through the air ".repeat(100);
  expect(await print("BLE", text)).toEqual({ iface: "BLE", data: [] });
  await vi.waitFor(async () => expect(await commands.takeLabels()).toEqual([text]));
});
