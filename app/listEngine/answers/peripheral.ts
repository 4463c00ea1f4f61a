/*
 * Works out which device measured an answer and prepares the statements that record it. Only the
 * lookup of the device runs here; inserts and updates are returned as a batch for the caller to
 * run. In that batch a new device comes before the link that names it, so the order has to be
 * kept.
 */
import { getContextInfo } from "../../core/context";
import { newId } from "../../core/uuid";
import {
  type Batch,
  type Connection,
  getDirtyRecordQuery,
  insertRows,
  type SqlStatement,
  updateRow,
} from "../../database";
import { Peripheral as PeripheralTable, PeripheralType } from "../../database/entities/devices";
import { ItemResultHasPeripheral } from "../../database/entities/itemResults";
import type { ItemState } from "./readItemState";
import type { ItemResultChange, MeasuringDevice } from "./types";

/** Finds a sensor by its uuid and any other device by its serial number. IS also finds one without a serial number. */
const getSelectPeripheralQuery = ({ type, serial, uuid }: MeasuringDevice): SqlStatement =>
  type === PeripheralType.Sensor
    ? ["SELECT id FROM Peripheral WHERE uuid IS ? LIMIT 1", [uuid ?? null]]
    : ["SELECT id FROM Peripheral WHERE serial IS ? LIMIT 1", [serial ?? null]];

/**
 * The id can be used at once, but for a new device its row exists only after createPeripheral has
 * run.
 */
interface FoundPeripheral {
  readonly peripheral: { readonly id: string };
  /** Adds the device if it is new. */
  readonly createPeripheral: Batch;
}

/**
 * A known device is returned as it is stored: a different name or descriptor in the measurement
 * does not change its row.
 */
async function getOrCreatePeripheral(
  connection: Connection,
  { serial, uuid, name, descriptor, type }: MeasuringDevice,
): Promise<FoundPeripheral> {
  // The default is set before the lookup, so a device without a type is searched by serial number
  // and inserted as a TemperatureProbe. linkPeripheral reports the same default.
  const kind = type ?? PeripheralType.TemperatureProbe;
  const [known] = await connection.executeSql([getSelectPeripheralQuery({ type: kind, serial, uuid })]);
  if (known) return { peripheral: { id: String(known.id) }, createPeripheral: [] };
  // Made here and not by the database, so that the link can name the device before its row is
  // written.
  const id = newId();
  return {
    peripheral: { id },
    createPeripheral: insertRows(PeripheralTable, [
      {
        id,
        serial: serial ?? null,
        uuid: uuid ?? null,
        name: name ?? "No Name",
        descriptor: descriptor ?? "No Description",
        type: kind,
        locationId: getContextInfo().locationId,
      },
    ]),
  };
}

/** Links the answer to the device that measured it, or to none if it was typed. */
export async function linkPeripheral(
  connection: Connection,
  state: ItemState,
  { peripheral }: ItemResultChange,
  locationId: string | null,
  time: number,
): Promise<{ readonly id: string | null; readonly type: number | null; readonly statements: Batch }> {
  const itemResultId = state.item.id;
  // A typed answer keeps the link row but sets active to 0, which readItemState then skips.
  // Without an active link there is nothing to switch off and the batch is empty.
  if (!peripheral) {
    const unlink = updateRow(ItemResultHasPeripheral, { itemResultId, active: 0, updateTime: time });
    return { id: null, type: null, statements: state.peripheralId === null ? [] : unlink };
  }
  const found = await getOrCreatePeripheral(connection, peripheral);
  // An item result has one link row, which is reused. If it was linked to P1 at time 100 and is
  // measured with P2 at 200, the row gets P2, updateTime 200 and active 1, but keeps createTime
  // 100 and its locationId. This also revives a link that was switched off.
  return {
    id: found.peripheral.id,
    type: peripheral.type ?? PeripheralType.TemperatureProbe,
    statements: [
      ...found.createPeripheral,
      [
        `INSERT INTO ItemResultHasPeripheral (itemResultId, peripheralId, locationId, createTime, updateTime, active)
          VALUES (?, ?, ?, ?, ?, 1) ON CONFLICT (itemResultId)
          DO UPDATE SET peripheralId = excluded.peripheralId, updateTime = excluded.updateTime, active = 1`,
        [itemResultId, found.peripheral.id, locationId, time, time],
      ],
      getDirtyRecordQuery("ItemResultHasPeripheral", itemResultId),
    ],
  };
}
