import { newId } from "../../core/uuid";
import { nowInSeconds } from "../../core/time";
import { digest } from "../../platform/digest";
import { getMutationResolver, type MutationResolver } from "./mutation";

interface ConfigureSensorHubInput {
  readonly macAddress: string;
  readonly name?: string | null;
  readonly serialNumber: string;
}

/** The gateway signs in with the digest of its serial number; only a salted digest of that is kept. */
async function newPassword(serialNumber: string) {
  const passwordSalt = await digest.sha256(newId());
  return { passwordSalt, password: await digest.sha256((await digest.sha256(serialNumber)) + passwordSalt) };
}

const configureSensorHub = getMutationResolver<ConfigureSensorHubInput>(
  async ({ macAddress, name, serialNumber }, { companyId, locationId }, connection) => {
    const hubs = connection.getRepository("SensorHub");
    const now = nowInSeconds();
    const settings = { name, ...(await newPassword(serialNumber)), updateTime: now, lastConfigureTime: now };
    const known = await hubs.findOne({ where: { macAddress } });
    // A new password means that the gateway has to sign in again.
    if (known) hubs.update({ id: known.id, ...settings, authTime: null });
    const { id } = known ?? hubs.create({ ...settings, macAddress, companyId, locationId, createTime: now });
    await hubs.save();
    return { sensorHub: { id, name, macAddress } };
  },
);

export const sensorHubMutations = { configureSensorHub } satisfies Record<string, MutationResolver>;
