import { inspect } from "node:util";
import { type Chance, createChance } from "../app/platform/random/chance";
import { RECORDS_WAIT } from "../app/printing/tasks/printJobs";
import { happen, setPrinter } from "./accidents";
import { check } from "./check";
import type { LoadApplication } from "./device";
import { createPeople, type People } from "./people";
import { createWorld, DISK_ERROR, type Tablet, type World } from "./world";

const ROUNDS = 8;
const MOST_STEPS = 5000;

const throwErrors = ({ device }: Tablet): void => {
  for (const error of device.errors) if (!inspect(error).includes(DISK_ERROR)) throw error;
};

/** Ends all faults and lets the devices finish everything that they still have to send. */
const calmDown = async (world: World, { requests }: People): Promise<void> => {
  const { tablets } = world;
  const finish = (isBusy: (tablet: Tablet) => boolean) => world.finish(isBusy);
  for (const tablet of tablets) {
    tablet.fault = undefined;
    tablet.device.setConnectivity("wifi");
  }
  for (const printer of world.server.printers) {
    setPrinter(printer);
    printer.cutAfter(Infinity);
  }
  await finish(({ device }) => !device.isReady || !device.isRenewed);
  // Labels that the queues were already printing when the faults ended may still fail, so those are tried again, once
  // all printers have started.
  const areStarting = () => world.server.printers.some(({ condition }) => condition.isSilent);
  await finish(({ device }) => device.printing.isBusy || areStarting());
  for (const { device } of tablets) device.printing.tryAgain();
  await finish(({ device }) => device.printing.isBusy);
  await world.pass(RECORDS_WAIT);
  for (let steps = 0; tablets.map((tablet) => requests.tryAgain(tablet)).includes(true); steps += 1) {
    if (steps > MOST_STEPS) throw new Error("The server never answers");
    await finish(() => requests.isBusy);
  }
  for (let round = 0, quietRounds = 0; round < ROUNDS; round += 1) {
    for (const { device } of tablets) device.sync();
    await finish(({ device }) => device.state.syncingManually || device.isUploading);
    tablets.forEach(throwErrors);
    for (const { device } of tablets) if (device.state.syncDownError) throw device.state.syncDownError;
    const unsent = await Promise.all(tablets.map(world.readUnsent));
    // The others receive in the next round what the last device has sent in this one, so two rounds have to be quiet.
    quietRounds = unsent.flat().length === 0 ? quietRounds + 1 : 0;
    if (quietRounds === 2) return;
  }
  throw new Error("The devices keep correcting each other");
};

const sendLogs = async (chance: Chance, { network, tablets, settle }: World): Promise<void> => {
  let isSent = false;
  const sent = Promise.all(tablets.map(({ device }) => device.sendLog())).finally(() => (isSent = true));
  while (!isSent) await (network.waiting > 0 ? network.deliverOne(chance) : settle());
  await sent;
};

/** Plays one story. Gives its log and the faults at its end. */
export const run = async (seed: number, steps: number, load: LoadApplication, prepared: string) => {
  const chance = createChance(seed);
  const world = await createWorld(chance, load, prepared);
  const people = createPeople(world);
  const { log } = world;
  try {
    for (let step = 0; step < steps; step += 1) {
      const tablet = chance.pick(world.tablets);
      const isEntry = chance.happens(0.3);
      log.push(await (isEntry ? people.act(chance, tablet, step) : happen(chance, world, tablet)));
      await world.settle();
      for (const one of world.tablets) {
        const hasEnded = one.fault?.isEnd && one.fault.after < 0;
        if (!hasEnded) throwErrors(one);
        else {
          log.push(`${one.name} starts again`);
          await world.restart(one.name);
        }
      }
    }
    await calmDown(world, people);
    await sendLogs(chance, world);
    return { log, faults: await check(world, people) };
  } catch (error) {
    return { log, faults: [inspect(error)] };
  } finally {
    await world.end();
  }
};
