import { GraphQLError } from "graphql";
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import type { Connection, RowOf } from "../../database";
import type { SensorHub } from "../../database/entities/sensors";
import { digest } from "../../platform/digest";
import type {
  ConfigureSensorHubInput,
  DeactivateSensorHubInput,
  UpdateSensorHubNameInput,
} from "../schema/inputs";
import { getMutationResolver, type MutationResolvers, requireId } from "./mutation";

/** A gateway's password is the digest of its serial number, of which only a salted digest is kept. */
async function newPassword(serialNumber: string) {
  const passwordSalt = await digest.sha256(newId());
  return { passwordSalt, password: await digest.sha256((await digest.sha256(serialNumber)) + passwordSalt) };
}

const configureSensorHub = getMutationResolver<ConfigureSensorHubInput>(
  async ({ macAddress, name, serialNumber }, { companyId, locationId }, connection) => {
    const hubs = connection.getRepository("SensorHub");
    const now = nowInSeconds();
    const times = { updateTime: now, lastConfigureTime: now };
    const { id } = await hubs.updateOrCreate(
      { macAddress },
      // With a new password the gateway has to sign in again, so its last sign-in is cleared.
      { name, ...(await newPassword(serialNumber)), authTime: null, ...times },
      { companyId, locationId, createTime: now },
    );
    await hubs.save();
    return { sensorHub: { id, name, macAddress } };
  },
);

async function changeHub(
  connection: Connection,
  globalId: string,
  changes: Partial<RowOf<typeof SensorHub>>,
): Promise<string> {
  const id = requireId("SensorHub", globalId);
  const hubs = connection.getRepository("SensorHub");
  if (!(await hubs.exists({ id }))) throw new GraphQLError("There is no such gateway");
  hubs.update({ id, ...changes });
  await hubs.save();
  return id;
}

/** Removes the address too, so that the same hardware can be set up anew. */
const deactivateSensorHub = getMutationResolver<DeactivateSensorHubInput>(
  async ({ sensorHubId }, _context, connection) => {
    const changes = { active: 0, macAddress: null, updateTime: nowInSeconds() };
    return { sensorHub: { id: await changeHub(connection, sensorHubId, changes) } };
  },
);

const updateSensorHubName = getMutationResolver<UpdateSensorHubNameInput>(
  async ({ id, name }, _context, connection) => ({
    sensorHub: { id: await changeHub(connection, id, { name }), name },
  }),
);

export const sensorHubMutations = {
  configureSensorHub,
  deactivateSensorHub,
  updateSensorHubName,
} satisfies MutationResolvers;
