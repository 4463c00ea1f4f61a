import { AppCommandRouter } from "../../../core/application/AppCommandRouter";
import { attempt } from "../../../core/async/attempt";
import { createQueue } from "../../../core/async/createQueue";
import { logLabels } from "../../../core/logging";
import { getState } from "../../../core/store/bridge";
import { nowInSeconds } from "../../../core/time";
import { type Connection, dbManager, type RowOf } from "../../../database";
import { CommandStatus, type MobileAppCommand } from "../../../database/entities";
import { selectDeviceAuthState } from "../../../state/auth/deviceAuth";
import { liveConnections } from "../../live/connections";
import type { SyncHooks } from "./types";

type Command = RowOf<typeof MobileAppCommand>;
interface PrintRequest {
  readonly labelId?: string;
  readonly labelIds?: readonly string[];
  readonly rasterizer?: unknown;
}

/** Whoever asked for a label has given up by then. */
const SECONDS_TO_PRINT = 30;

/** Stored in `MobileAppCommand.errorCode`; the sender's screen reads it. */
type ErrorCode =
  | "CLOUD_PRINT_JOB_TIMEOUT"
  | "CLOUD_PRINT_JOB_MISSING_LABEL_IDS"
  | "CLOUD_PRINT_JOB_INVALID_LABEL_IDS"
  | "CLOUD_PRINTING_ERROR";

const countLabels = async (connection: Connection, ids: readonly string[]): Promise<number> => {
  const [row] = await connection.runQuery(
    "SELECT COUNT(*) AS count FROM DateCode WHERE id IN (SELECT value FROM json_each(?))",
    [JSON.stringify(ids)],
  );
  return Number(row?.count);
};

/** Prints what the command asks for. From then on its outcome is the printing's to note. */
const print = async (connection: Connection, command: Command): Promise<ErrorCode | undefined> => {
  try {
    const data = JSON.parse(command.data ?? "") as PrintRequest;
    const result = JSON.parse(command.result || "{}") as unknown;
    const labelIds = data.labelId ? [data.labelId] : data.labelIds;
    if ((command.createTime ?? 0) < nowInSeconds() - SECONDS_TO_PRINT) return "CLOUD_PRINT_JOB_TIMEOUT";
    if (!labelIds) return "CLOUD_PRINT_JOB_MISSING_LABEL_IDS";
    if ((await countLabels(connection, labelIds)) !== labelIds.length)
      return "CLOUD_PRINT_JOB_INVALID_LABEL_IDS";
    const { rasterizer } = data;
    const details = {
      labelIds,
      locationId: command.locationId,
      mobileAppCommandId: command.id,
      rasterizer,
      result,
    };
    const printing = AppCommandRouter.executeCommand({
      namespace: "labels",
      action: "print",
      data: { ...data, ...details },
    });
    if (!printing) return "CLOUD_PRINTING_ERROR";
    await printing;
    return undefined;
  } catch {
    return "CLOUD_PRINTING_ERROR";
  }
};

const carryOut = async (connection: Connection, id: string): Promise<void> => {
  const commands = connection.getRepository("MobileAppCommand");
  const change = async (changes: Partial<Command>) => {
    commands.update({ id, ...changes });
    await commands.save();
  };
  const command = await commands.findOne({ where: { id } });
  // Taken before: it came over the live line and again with the regular sync.
  if (command?.status !== CommandStatus.Pending) return;
  await change({ status: CommandStatus.Running });
  if (command.type !== "LabelPrintRequest") return change({ status: CommandStatus.Error });

  const errorCode = await print(connection, command);
  if (!errorCode) return;
  logLabels("CLOUD_PRINTING_ERROR", { "%error": errorCode });
  await change({ status: CommandStatus.Error, errorCode, updateTime: nowInSeconds() });
  const row = await commands.findOne({ where: { id } });
  if (row) liveConnections.get(command.locationId ?? "")?.trySyncUp({ table: "MobileAppCommand", row });
};

const carryOutAtLocation = async (id: string, locationId: string | null): Promise<void> => {
  const connection = await dbManager.getConnection(locationId);
  if (!connection) return;
  try {
    await carryOut(connection, id);
  } finally {
    if (connection !== dbManager.connections.write) await connection.close();
  }
};

/** One after another, beside the synchronisation: a printer without paper must not hold up what people enter. */
const inTurn = createQueue();

export const mobileAppCommandHooks: SyncHooks = {
  /** The server does not hear at once that a command was taken, and its copy must not make it wait again. */
  async beforeUpsert(rows, connection) {
    const ids = JSON.stringify(rows.map(({ id }) => id));
    const taken = await connection.runQuery(
      "SELECT id FROM MobileAppCommand WHERE status <> ? AND id IN (SELECT value FROM json_each(?))",
      [CommandStatus.Pending, ids],
    );
    const takenIds = new Set(taken.map(({ id }) => id));
    return rows.filter(({ id = null, status }) => status !== CommandStatus.Pending || !takenIds.has(id));
  },

  async onSyncDownCompleted(rows, connection) {
    const ids = JSON.stringify(rows.map(({ id }) => id));
    const noteReceipt =
      "UPDATE MobileAppCommand SET receivedTime = syncedTime WHERE id IN (SELECT value FROM json_each(?))";
    await connection.executeSql([[noteReceipt, [ids]]], { durability: "NORMAL" });
    const { deviceId } = await getState(selectDeviceAuthState);
    for (const { id, locationId, targetDeviceId } of rows) {
      if (targetDeviceId && targetDeviceId !== deviceId) continue;
      const run = () => carryOutAtLocation(String(id), locationId as string | null);
      void inTurn(() => attempt("MOBILE_APP_COMMAND_FAILED", run));
    }
  },
};
