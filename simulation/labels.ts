import { pbkdf2Sync } from "node:crypto";
import type { Chance } from "../app/platform/random/chance";
import { VirtualPrinter } from "../server/printers/virtualPrinter";
import type { Print } from "./printing";
import type { Tablet, World } from "./world";

const NETWORK = { ssid: "Kitchen", password: "butter and thyme" };
const NEW_PRINTER = {
  name: "New",
  model: "ZD421",
  dpi: 203,
  address: "0.0.0.0",
  paper: { width: 2, height: 1 },
};

interface Wanted {
  readonly tablet: Tablet;
  /** The process that was to print it. Labels that are unprinted when their process ends are forgotten. */
  readonly device: Tablet["device"];
  readonly print: Print;
}

/** Remembers which labels people wanted, to compare them with what came out of the printers. */
export class Labels {
  private readonly wanted = new Map<string, Wanted>();

  constructor(private readonly world: World) {}

  async act(chance: Chance, tablet: Tablet, count: number): Promise<string> {
    const action = chance.weigh({ print: 2, printAgain: 0.5, setUp: 0.3 });
    if (action === "printAgain") {
      tablet.device.printing.tryAgain();
      return "prints again what was refused";
    }
    if (action === "setUp") {
      this.setUpPrinter(chance, tablet, `D8J${193500000 + count}`);
      return "sets up a new printer";
    }
    const { model } = chance.pick(this.world.server.printers);
    await this.print(tablet, `label-${count}`, model.serial);
    return `prints label ${count} on ${model.name}`;
  }

  private async print(tablet: Tablet, name: string, serial: string): Promise<void> {
    const { device } = tablet;
    const print = await device.printing.print(name, serial);
    if (print) this.wanted.set(name, { tablet, device, print });
  }

  /** Sets up a printer whose plug somebody may pull. It is sent the network's password, which no log may contain. */
  private setUpPrinter(chance: Chance, { device }: Tablet, serial: string): void {
    const printer = new VirtualPrinter({ ...NEW_PRINTER, serial });
    device.printing.setUp(printer, NETWORK, chance.happens(0.5));
    const key = pbkdf2Sync(NETWORK.password, NETWORK.ssid, 4096, 32, "sha1").toString("hex");
    this.world.logs.secrets.add(NETWORK.password, key);
  }

  findFaults(): readonly string[] {
    const { printers } = this.world.server;
    const out = printers.flatMap(({ labels }) =>
      labels.flatMap(({ pictures }) => pictures.map((picture) => picture.toString("base64"))),
    );
    const faults = printers.flatMap(({ mistakes }) => mistakes);
    let repeated = 0;
    for (const [name, { tablet, device, print }] of this.wanted) {
      // Its printer was without power while it waited there, and people were told, unless their device has restarted too.
      if (print.state === "missing") continue;
      const count = out.filter((picture) => print.pictures.includes(picture)).length;
      if (count > 1) repeated += count - 1;
      if (tablet.device !== device) continue;
      if (print.state === "printed" && count === 0)
        faults.push(`${tablet.name} says that ${name} was printed, and it never came out`);
      if (print.state !== "printed")
        faults.push(`${name} is ${print.state} on ${tablet.name}, with printers that are well`);
    }
    const known = new Set([...this.wanted.values()].flatMap(({ print }) => print.pictures));
    if (out.some((picture) => !known.has(picture))) faults.push("A label came out that nobody wanted");
    // When its line breaks, a device can't know whether the printer already had the label, so it may print that one
    // again.
    if (repeated > this.world.cutLines)
      faults.push(`${repeated} labels came out again after ${this.world.cutLines} broken lines`);
    return faults;
  }
}
