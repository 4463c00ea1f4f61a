import { expect, onTestFinished, test, vi } from "vitest";
import { usb } from ".";
import { driveClock } from "../../testing/clock";
import { hex } from "../hex";

/** Chromium has no stand-in for a USB device, so the page has one in place of the browser's own. */
const browser = vi.hoisted(() => {
  const target = Object.assign(new EventTarget(), {
    devices: [] as object[],
    getDevices: async () => target.devices,
    requestDevice: async () => target.devices.at(-1),
  });
  Object.defineProperty(Navigator.prototype, "usb", { configurable: true, get: () => target });
  return target;
});

const bytesOf = (text: string) => new TextEncoder().encode(text);
const endpoint = (direction: "in" | "out") => ({ endpointNumber: 1, direction, type: "bulk" });

class Printer {
  readonly vendorId = 0x0a5f;
  readonly productId = 1;
  readonly configuration = {
    interfaces: [
      { interfaceNumber: 0, alternate: { interfaceClass: 7, endpoints: [endpoint("out"), endpoint("in")] } },
    ],
  };
  opened = false;
  readonly heard: string[] = [];
  #isClaimed = false;
  #isChanging = false;
  readonly #said: string[] = [];
  readonly #listeners: ((text: string) => void)[] = [];
  constructor(readonly serialNumber: string) {}

  /** As browsers do, it refuses what comes before the end of an earlier change. */
  async #change(work: () => void) {
    if (this.#isChanging) throw new DOMException("It is being changed", "InvalidStateError");
    this.#isChanging = true;
    await Promise.resolve();
    this.#isChanging = false;
    work();
  }
  open = () => this.#change(() => (this.opened = true));
  claimInterface = () => this.#change(() => (this.#isClaimed = true));
  close = () => this.#change(() => (this.opened = this.#isClaimed = false));
  async transferOut(_endpoint: number, bytes: Uint8Array) {
    if (!this.#isClaimed) throw new DOMException("It isn't claimed", "NotFoundError");
    this.heard.push(new TextDecoder().decode(bytes));
    return { status: "ok", bytesWritten: bytes.length };
  }
  async transferIn() {
    const text =
      this.#said.shift() ?? (await new Promise<string>((resolve) => this.#listeners.push(resolve)));
    return { status: "ok", data: new DataView(bytesOf(text).buffer) };
  }
  say(text: string) {
    const listener = this.#listeners.shift();
    if (listener) listener(text);
    else this.#said.push(text);
  }
}

const plugIn = async (serialNumber: string) => {
  const printer = new Printer(serialNumber);
  browser.devices.push(printer);
  const { id } =
    (await usb.getAttachedDevices()).find(({ serial }) => serial === serialNumber) ??
    expect.fail("Nobody knows it");
  return { printer, id };
};

const time = driveClock();

test("each of several who ask a new printer at once gets the answer to their question", async () => {
  const { printer, id } = await plugIn("asked");
  const ask = async (question: string) => [
    await usb.connect(id),
    await usb.send(id, question, 2000),
    await usb.read(id, 2000, 1024),
  ];
  const questions = ["model", "resolution", "status"];
  const answers = Promise.all(questions.map(ask));
  await vi.waitFor(() => expect(printer.heard).toEqual(questions));
  for (const question of questions) printer.say(`${question}!`);
  expect(await answers).toEqual(
    questions.map((question) => ["CONNECTED", "SEND_COMPLETE", hex(bytesOf(`${question}!`))]),
  );
});

test("whoever waits for a silent printer keeps others from it only for that time", async () => {
  const { printer, id } = await plugIn("silent");
  await usb.connect(id);
  const [first, second] = [usb.read(id, 2000, 1024), usb.read(id, 2000, 1024)];
  await time.advance(2000);
  printer.say("here");
  expect([await first, await second]).toEqual([undefined, hex(bytesOf("here"))]);
});

test.each([
  ["open", "SecurityError"],
  ["claimInterface", "NetworkError"],
] as const)(
  "a printer that another driver holds is refused until that lets it go (%s)",
  async (step, error) => {
    const { printer } = await plugIn(step);
    const events: string[] = [];
    onTestFinished(usb.subscribe(({ type }) => events.push(type)));
    const held = vi.spyOn(printer, step).mockRejectedValue(new DOMException("It is held", error));
    expect([await usb.choose?.(), printer.opened, events]).toEqual(["REFUSED", false, []]);
    held.mockRestore();
    expect([await usb.choose?.(), printer.opened, events]).toEqual([true, true, ["DEVICE_ATTACHED"]]);
  },
);
