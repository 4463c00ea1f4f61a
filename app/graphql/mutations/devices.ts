import type { UpdateDeviceInput } from "../schema/inputs";
import { getMutationResolver, type MutationResolvers } from "./mutation";

/** The table holds all devices of the location; only this one is changed. */
const updateDevice = getMutationResolver<UpdateDeviceInput>(
  async ({ name, defaultPrinter }, { deviceId }, connection) => {
    const devices = connection.getRepository("Device");
    devices.update({ id: deviceId, name, defaultPrinter });
    await devices.save();
    return { device: await devices.findOne({ where: { id: deviceId } }) };
  },
);

export const deviceMutations = { updateDevice } satisfies MutationResolvers;
