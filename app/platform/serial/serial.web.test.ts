/*
 * Takes one serial port through its whole life: a refused choice, a choice, reading at two speeds,
 * noise on the line and removal. The page's serial object is replaced in a hoisted block, because
 * the driver reads it once, while its module loads. The USB facility tells of the port, and the
 * serial facility streams it under the same id.
 */
import { expect, test, vi } from "vitest";
import { serial } from ".";
import { usb } from "../usb";
import type { UsbEvent } from "../usb/types";

/** Chromium has no stand-in for a port, so the page has one in place of the browser's own. */
const browser = vi.hoisted(() => {
  const target = Object.assign(new EventTarget(), {
    ports: [] as object[],
    getPorts: async () => target.ports,
    async requestPort() {
      // Rejects as a closed dialog does, which has to come out of choose as false.
      if (!target.ports[0]) throw new DOMException("Nothing was chosen");
      return target.ports[0];
    },
  });
  Object.defineProperty(Navigator.prototype, "serial", { configurable: true, get: () => target });
  // Some browsers have serial ports alone.
  Object.defineProperty(Navigator.prototype, "usb", { configurable: true, get: () => undefined });
  return target;
});

class Port {
  readable: ReadableStream<Uint8Array> | null = null;
  readonly speeds: number[] = [];
  #controller?: ReadableStreamDefaultController<Uint8Array>;
  getInfo = () => ({ usbVendorId: 0x067b, usbProductId: 0x2303 });
  async open({ baudRate }: { readonly baudRate: number }) {
    // The driver swallows this failure, so opening too early shows only in a speed that is missing
    // from the list.
    if (this.readable) throw new DOMException("It is open already");
    this.speeds.push(baudRate);
    this.#restart();
  }
  async close() {
    // The driver therefore has to release its reader before it closes the port.
    if (this.readable?.locked) throw new DOMException("Somebody still reads it");
    this.readable = null;
  }
  say = (text: string) => this.#controller?.enqueue(new TextEncoder().encode(text));
  /** As when bytes came too fast: there is a new stream. */
  disturb() {
    // Kept in a variable, since the restart overwrites the field with the controller of the new
    // stream.
    const broken = this.#controller;
    this.#restart();
    broken?.error(new DOMException("Overrun"));
  }
  #restart() {
    this.readable = new ReadableStream({ start: (controller) => void (this.#controller = controller) });
  }
}

test("a port is chosen once, listened to at one speed after another, and pulled out", async () => {
  const events: UsbEvent["type"][] = [];
  usb.subscribe(({ type }) => events.push(type));
  expect(usb.isSupported).toBe(true);
  expect(await serial.choose?.()).toBe(false);
  const port = new Port();
  browser.ports.push(port);
  expect(await serial.choose?.()).toBe(true);
  // The vendor 0x067b and the product 0x2303 are written as four hexadecimal digits each, joined
  // by a colon.
  const [device] = (await usb.getAttachedDevices()).filter(({ serial: number }) => number === "067b:2303");
  const { id: deviceId } = device ?? expect.fail("Nobody knows it");
  expect(await usb.connect(deviceId)).toBe("CONNECTED");

  const heard: string[] = [];
  const listen = (baudRate: number) =>
    serial.stream({ deviceId, baudRate }, (piece) => heard.push(`${baudRate} ${piece}`));
  const stop = listen(9600);
  await vi.waitFor(() => expect(port.speeds).toEqual([9600]));
  port.say("one");
  await vi.waitFor(() => expect(heard).toEqual(["9600 one"]));
  port.disturb();
  port.say("two");
  await vi.waitFor(() => expect(heard).toEqual(["9600 one", "9600 \uFFFD", "9600 two"]));
  // Listening starts again without a pause, so the second stream has to wait until the first has
  // closed the port.
  stop();
  listen(2400);
  await vi.waitFor(() => expect(port.speeds).toEqual([9600, 2400]));
  port.say("three");
  await vi.waitFor(() => expect(heard.at(-1)).toBe("2400 three"));

  const pulled = new Event("disconnect");
  // Dispatching would make the serial object the target, but the driver finds the port by the
  // event's target. An own property hides the inherited one.
  Object.defineProperty(pulled, "target", { value: port });
  browser.ports.pop();
  browser.dispatchEvent(pulled);
  expect(events).toEqual(["DEVICE_ATTACHED", "DISCONNECTED", "DEVICE_DETACHED"]);
  expect((await usb.getAttachedDevices()).map(({ id }) => id)).not.toContain(deviceId);
});
