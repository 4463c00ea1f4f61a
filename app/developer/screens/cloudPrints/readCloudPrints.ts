/*
 * Turns stored print commands into prints with readable label names. The commands of the device
 * are read first, then all labels they mention in a single query, and the two are joined in
 * memory. A failed query or data that isn't valid JSON rejects the whole read.
 */
import type { Connection } from "../../../database";
import type { RowOf } from "../../../database/entities";
import type { MobileAppCommand } from "../../../database/entities/devices";

/**
 * The columns that the query below selects. Both lists have to change together.
 */
type CommandRow = Pick<
  RowOf<typeof MobileAppCommand>,
  "id" | "createTime" | "completionTime" | "errorCode" | "data"
>;

/** Reads a request, which names one label or several. */
const adaptCommand = ({ data, ...command }: CommandRow) => {
  // Missing data is read as an empty object and gives no labels. The cast is not checked at run
  // time.
  const { labelId, labelIds } = JSON.parse(data ?? "{}") as {
    readonly labelId?: string;
    readonly labelIds?: readonly string[];
  };
  // A single labelId goes before a list: {"labelId":"soup"} becomes ["soup"], and {} becomes [].
  return { ...command, labelIds: labelId ? [labelId] : (labelIds ?? []) };
};

export interface CloudPrint extends Omit<ReturnType<typeof adaptCommand>, "labelIds"> {
  /** Leaves out labels that are gone. */
  readonly labelNames: readonly string[];
}

/** Reads what this device was asked to print for others, the latest first. */
export const readCloudPrints = async (
  connection: Pick<Connection, "getRepositories">,
  deviceId: string,
): Promise<readonly CloudPrint[]> => {
  const [commands, labels] = connection.getRepositories("MobileAppCommand", "DateCode");
  const rows = await commands.find({
    select: ["id", "createTime", "completionTime", "errorCode", "data"],
    where: { targetDeviceId: deviceId, type: "LabelPrintRequest" },
    order: { createTime: "DESC" },
  });
  const prints = rows.map(adaptCommand);
  const known = await labels.find({
    select: ["id", "productName"],
    where: { id: { in: prints.flatMap(({ labelIds }) => labelIds) } },
  });
  // Lets each request find its names without another query.
  const names = new Map(known.map(({ id, productName }) => [id, productName]));
  // An id without a name yields an empty array, which flatMap drops: salad, gone, soup gives two
  // names, in the order of the request.
  return prints.map(({ labelIds, ...print }) => ({
    ...print,
    labelNames: labelIds.flatMap((id) => names.get(id) ?? []),
  }));
};
