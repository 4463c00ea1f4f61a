/*
 * Answers queries and changes about gateways, which are rows of SensorHub. Setting one up by
 * network address or by LoRa node id first looks for a row that is already known, and both ways
 * end in the same helper, which revives that row or adds a new one. The node id is not on the row
 * but in a GatewayDetails record with the same id, so that record can be written only once the row
 * exists. Changes check a right before they touch data.
 */
import { GraphQLError } from "graphql";
import { SensorHub } from "../../../app/database/entities";
import { sql } from "../../../app/graphql/execution/sql";
import { randomId } from "../../connection/secrets";
import { readRecord, readRecords, writeRecord } from "../../data/records";
import { RowChanges } from "../../data/rowChanges";
import type { GatewayDetails } from "../../data/sensors";
import { endOrphanedAlerts } from "../../sensors/alerts";
import { addRow, changeRow, requireRow } from "../changes";
import { type Answers, type LocatedRow, nowIn, type ServerContext } from "../context";
import { requireRight } from "../rights";
import { rowById, rowsWhere } from "../rows";
import { isSoldToOthers, mayAddDevices, requireDeviceRight } from "./hardware";

const hubOf = (context: ServerContext, id: string) => requireRow(context, SensorHub, "SensorHub", id);

/** Sets up the known gateway again, or a new one. */
function setUp(
  context: ServerContext,
  known: LocatedRow | undefined,
  values: { readonly name: string | null; readonly macAddress?: string },
): LocatedRow {
  const time = nowIn(context);
  // The values are written as they come, so a name of null replaces the name that a known gateway
  // had.
  const changes = { ...values, active: 1, updateTime: time, lastConfigureTime: time, authTime: null };
  if (known) return changeRow(context, SensorHub, known, changes);
  const { companyId, locationId } = context;
  return addRow(context, SensorHub, {
    ...changes,
    id: randomId(),
    companyId,
    locationId,
    createTime: time,
  });
}

export const gatewayAnswers: Answers = {
  Query: {
    // The condition 1 holds for any row, so it does not leave out gateways that were deactivated.
    sensorHubs: (_, _args, context) => rowsWhere(context, "SensorHub", () => sql`1`),
    sensorHub: rowById("SensorHub"),
  },
  SensorHub: {
    loRaNodeId: (hub, _, context) =>
      readRecord<GatewayDetails>(context.database(hub), "GatewayDetails", String(hub.id))?.loRaNodeId,
  },
  Mutation: {
    /** A known address is the same gateway, set up again. */
    configureSensorHub({ macAddress, name = null }, context) {
      requireRight(context, mayAddDevices);
      if (!macAddress) throw new GraphQLError("A gateway has an address");
      // Addresses are stored in capitals but compared in small letters, so "aa:0b" finds a row
      // with "AA:0B".
      const [known] = rowsWhere(
        context,
        "SensorHub",
        (hub) => sql`lower(${hub}.macAddress) = ${macAddress.toLowerCase()}`,
      );
      return { sensorHub: setUp(context, known, { name, macAddress: macAddress.toUpperCase() }) };
    },
    createLoRaGateway({ name, loRaNodeId }, context) {
      if (!/^[\da-f]{16}$/i.test(loRaNodeId)) throw new GraphQLError("The node id is not valid");
      requireDeviceRight(context);
      // Looks at the two characters after the first six, once leading zeros are gone:
      // "00a84041ff123456" becomes "a84041ff123456", and the "ff" refuses it.
      if (isSoldToOthers(loRaNodeId))
        throw new GraphQLError("The gateway is already configured for another company");
      // Records hold the id in small letters and the search compares exactly, so this form must be
      // used for both the search and the write.
      const nodeId = loRaNodeId.toLowerCase();
      const details = readRecords<GatewayDetails>(context.database(), "GatewayDetails").find(
        (gateway) => gateway.loRaNodeId === nodeId,
      );
      const [known] = details ? rowsWhere(context, "SensorHub", (hub) => sql`${hub}.id = ${details.id}`) : [];
      const sensorHub = setUp(context, known, { name });
      writeRecord(context.database(), "GatewayDetails", { id: String(sensorHub.id), loRaNodeId: nodeId });
      return { sensorHub };
    },
    deactivateSensorHub({ sensorHubId }, context) {
      requireRight(context, mayAddDevices);
      // Without its address the row no longer matches in configureSensorHub, so the same address
      // set up later gets a new row.
      const changes = { active: 0, macAddress: null, updateTime: nowIn(context) };
      const sensorHub = changeRow(context, SensorHub, hubOf(context, sensorHubId), changes);
      // Comes after the change, so that the gateway already counts as inactive when alerts are
      // ended.
      endOrphanedAlerts(new RowChanges(context.database()));
      return { sensorHub };
    },
    updateSensorHubName({ id, name }, context) {
      requireRight(context, ({ sensorsPermissions }) => sensorsPermissions.renameDevices);
      const hub = hubOf(context, id);
      // Somebody else may have deleted the gateway meanwhile.
      if (!hub.active) throw new GraphQLError("The gateway is not active");
      return { sensorHub: changeRow(context, SensorHub, hub, { name }) };
    },
  },
};
