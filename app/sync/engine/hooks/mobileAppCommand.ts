import { AppCommandRouter } from "../../../core/application/AppCommandRouter";
import { attempt } from "../../../core/async/attempt";
import { logLabels } from "../../../core/logging";
import type { JsonRecord } from "../../../core/records/json";
import { getState } from "../../../core/store/bridge";
import { nowInSeconds } from "../../../core/time";
import { type Connection, dbManager, type RowOf } from "../../../database";
import { CommandStatus, type MobileAppCommand } from "../../../database/entities";
import { createQueue } from "../../../platform/createQueue";
import { selectDeviceAuthState } from "../../../state/auth/deviceAuth";
import { sendOutcome } from "../../live/outcomes";
import type { SyncHooks } from "./types";

type Command = RowOf<typeof MobileAppCommand>;
interface PrintRequest {
  readonly labelId?: string;
  readonly labelIds?: readonly string[];
  readonly rasterizer?: unknown;
}

/** Older requests are refused, since the person has given up by then. */
const SECONDS_TO_PRINT = 30;

interface Outcome {
  /** Shown by the application that has sent the command. */
  readonly errorCode?: string;
  /** Data from whoever has carried out the command. */
  readonly result?: JsonRecord;
}

const failWith = (errorCode: string): Outcome => ({ errorCode });

const countLabels = async (connection: Connection, ids: readonly string[]): Promise<number> => {
  const [row] = await connection.runQuery(
    "SELECT COUNT(*) AS count FROM DateCode WHERE id IN (SELECT value FROM json_each(?))",
    [JSON.stringify(ids)],
  );
  return Number(row?.count);
};

/** Passes the request on to the labels, which print it and may give a result. */
const print = async (connection: Connection, command: Command): Promise<Outcome> => {
  try {
    const data = JSON.parse(command.data ?? "") as PrintRequest;
    const result = JSON.parse(command.result || "{}") as unknown;
    const labelIds = data.labelId ? [data.labelId] : data.labelIds;
    if ((command.createTime ?? 0) < nowInSeconds() - SECONDS_TO_PRINT)
      return failWith("CLOUD_PRINT_JOB_TIMEOUT");
    if (!labelIds?.length) return failWith("CLOUD_PRINT_JOB_MISSING_LABEL_IDS");
    if ((await countLabels(connection, labelIds)) !== labelIds.length)
      return failWith("CLOUD_PRINT_JOB_INVALID_LABEL_IDS");
    const { rasterizer } = data;
    const details = {
      labelIds,
      locationId: command.locationId,
      mobileAppCommandId: command.id,
      receivedTime: command.receivedTime,
      rasterizer,
      result,
    };
    const printing = AppCommandRouter.executeCommand({
      namespace: "labels",
      action: "print",
      data: { ...data, ...details },
    });
    return printing ? (((await printing) ?? {}) as Outcome) : failWith("CLOUD_PRINTING_ERROR");
  } catch {
    return failWith("CLOUD_PRINTING_ERROR");
  }
};

const carryOut = async (connection: Connection, id: string): Promise<void> => {
  const commands = connection.getRepository("MobileAppCommand");
  const change = async (changes: Partial<Command>) => {
    commands.update({ id, ...changes });
    await commands.save();
  };
  const command = await commands.findOne({ where: { id } });
  // Commands can come twice, over the live line and with a sync. Only the first one runs.
  if (command?.status !== CommandStatus.Pending) return;
  await change({ status: CommandStatus.Running });
  if (command.type !== "LabelPrintRequest") return change({ status: CommandStatus.Error });

  const { errorCode, result } = await print(connection, command);
  if (errorCode) logLabels("CLOUD_PRINTING_ERROR", { "%error": errorCode });
  const now = nowInSeconds();
  await change({
    status: errorCode ? CommandStatus.Error : CommandStatus.Success,
    errorCode,
    updateTime: now,
    ...(!errorCode && { completionTime: now }),
    ...(result && { result: JSON.stringify(result) }),
  });
  const row = await commands.findOne({ where: { id } });
  if (row) sendOutcome(command.locationId ?? "", { table: "MobileAppCommand", row });
};

/**
 * Commands run one after the other. The sync doesn't wait for them: a printer without paper must not hold up people's
 * changes.
 */
const inTurn = createQueue();

export const mobileAppCommandHooks: SyncHooks = {
  /**
   * Leaves out commands that run already. The server may not know that yet, and its copy would set them back to
   * pending.
   */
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
      const run = () =>
        dbManager.withConnection(locationId as string | null, (own) => carryOut(own, String(id)));
      void inTurn(() => attempt("MOBILE_APP_COMMAND_FAILED", run));
    }
  },
};
