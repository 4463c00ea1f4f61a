import { FILE_TYPES } from "../../core/constants";
import { getContextInfo } from "../../core/context";
import { dbManager, findExistingDatabases } from "../../database";

const TYPE = FILE_TYPES.SUPPORT_INFORMATION;

/** Records which databases this device has, since support can ask for any of them. */
export const syncDbWithOnDiskDatabaseFiles = async (): Promise<void> => {
  const files = dbManager.connections.write.getRepository("File");
  const [databases, known] = await Promise.all([
    findExistingDatabases(),
    files.find({ where: { type: TYPE }, select: ["id", "local"] }),
  ]);
  // Only databases: support can have other files of this device, too.
  const rows = known.filter(({ local }) => local?.endsWith(".db"));
  const onDisk = databases.map(({ filename }) => filename);
  const recorded = rows.map(({ local }) => local);
  const { companyId, deviceId, locationId } = getContextInfo();
  const common = { type: TYPE, fileExtension: "db", isThumb: 0, isPrivate: 1, deleteAfterUpload: 0 };
  for (const local of onDisk.filter((name) => !recorded.includes(name)))
    await files.saveFile({ ...common, local, companyId, deviceId, locationId }, false);
  files.delete(rows.filter(({ local }) => !onDisk.includes(local ?? "")));
  await files.save();
};
