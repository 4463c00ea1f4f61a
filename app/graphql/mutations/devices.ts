import type { RowOf } from "../../database";
import type { Device } from "../../database/entities";
import { getMutationResolver, type MutationResolver } from "./mutation";

type UpdateDeviceInput = Partial<Pick<RowOf<typeof Device>, "name" | "defaultPrinter">>;

/** Changes this device, and none of the others that the table holds. */
const updateDevice = getMutationResolver<UpdateDeviceInput>(
  async ({ name, defaultPrinter }, { deviceId }, connection) => {
    const devices = connection.getRepository("Device");
    devices.update({ id: deviceId, name, defaultPrinter });
    await devices.save();
    return { device: await devices.findOne({ where: { id: deviceId } }) };
  },
);

export const deviceMutations = { updateDevice } satisfies Record<string, MutationResolver>;
