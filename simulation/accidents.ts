/*
 * Plays one random event per call of `happen` and returns a sentence that tells what it did.
 * Weights choose the kind of event, and further draws from the same `chance` fill in its details.
 * Network, time and printers belong to the shared world, while clock, disk and connectivity
 * changes strike just the tablet passed in.
 */
import type { Chance } from "../app/platform/random/chance";
import { HEALTHY, type PrinterCondition } from "../server/printers/model";
import type { VirtualPrinter } from "../server/printers/virtualPrinter";
import { removeRule } from "./templates";
import type { Tablet, World } from "./world";

/** Mends a printer, or leaves it with one fault. One that was off needs a while to start. */
export const setPrinter = (printer: VirtualPrinter, fault: Partial<PrinterCondition> = {}): void => {
  // The old condition has to be read before `set` replaces it, or a printer that was silent would
  // skip its slow start.
  if (printer.condition.isSilent) printer.restartSlowly();
  printer.set({ ...HEALTHY, ...fault });
};

/** Gives one of the printers another fault than it had, or mends it. */
const disturb = (chance: Chance, world: World): string => {
  const printer = chance.pick(world.server.printers);
  const fault = chance.pick(["none", "none", "paper", "lid", "pause", "off", "line"] as const);
  // All four fields are written on every call, so the fault from an earlier call goes. For "none"
  // and "line" no comparison matches, which leaves the printer healthy before its line is cut.
  setPrinter(printer, {
    labelsLeft: fault === "paper" ? chance.below(3) : Infinity,
    isLidOpen: fault === "lid",
    isPaused: fault === "pause",
    isSilent: fault === "off",
  });
  if (fault === "line") {
    printer.cutAfter(chance.below(1000));
    world.cutLines += 1;
  }
  return `${printer.model.name} has the fault "${fault}"`;
};

/** Plays one accident: with the network, with time, or with a device. */
export const happen = async (chance: Chance, world: World, tablet: Tablet): Promise<string> => {
  const { network } = world;
  const { device, name } = tablet;
  // The weights are relative: they sum to 51.23 while something waits in the network, and to 18.23
  // otherwise. Zero keeps `deliver` and `lose` out when they would have nothing to act on.
  const event = chance.weigh({
    deliver: network.waiting > 0 ? 30 : 0,
    lose: network.waiting > 0 ? 3 : 0,
    time: 10,
    sync: 2,
    network: 1,
    clock: 0.5,
    disk: 1.5,
    end: 1,
    renew: 0.2,
    printer: 2,
    rule: 0.03,
  });
  switch (event) {
    case "deliver":
      return network.deliverOne(chance);
    case "lose":
      return network.loseOne(chance);
    case "time": {
      const milliseconds = chance.pick([100, 2000, 10_000, 31_000, 70_000, 16 * 60_000]);
      await world.pass(milliseconds);
      return `${milliseconds} ms pass`;
    }
    case "sync":
      device.sync();
      return `${name} is asked to sync`;
    case "network": {
      const status = chance.pick(["wifi", "none"] as const);
      device.setConnectivity(status);
      return `${name} has the network "${status}"`;
    }
    case "clock":
      // A draw of 5 moves the clock 2 hours ahead, 0 moves it 3 hours back, and 3 leaves it as it
      // is.
      device.clock.set(device.clock.now() + (chance.below(7) - 3) * 3600_000);
      return `${name} gets another time`;
    case "disk":
      tablet.fault = { after: chance.below(20), isEnd: false };
      return `${name} will fail to write`;
    case "end":
      tablet.fault = { after: chance.below(20), isEnd: true };
      return `${name} is about to end`;
    case "renew":
      device.renewTables("ItemResult", "Note");
      return `${name} downloads tables again`;
    case "printer":
      return disturb(chance, world);
    case "rule":
      removeRule(world.server.database());
      return "the company removes a rule";
  }
};
