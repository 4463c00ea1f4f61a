import { FILE_TYPES } from "../../core/constants";
import { getContextInfo } from "../../core/context";
import { newId } from "../../core/uuid";
import {
  type SqlStatement,
  dbManager,
  findExistingDatabases,
  getDirtyRecordQuery,
  getInsertFileQuery,
} from "../../database";

const TYPE = FILE_TYPES.SUPPORT_INFORMATION;

const record = (local: string): readonly SqlStatement[] => {
  const id = newId();
  const { companyId, deviceId, locationId } = getContextInfo();
  const owners = { companyId, deviceId, locationId };
  const file = { id, local, type: TYPE, fileExtension: "db", isPrivate: 1, deleteAfterUpload: 0, ...owners };
  return [getInsertFileQuery(file), getDirtyRecordQuery("File", id)];
};

const forget = (id: string): readonly SqlStatement[] => [
  ["DELETE FROM File WHERE id = ?", [id]],
  ["DELETE FROM DirtyEvent WHERE tableName = ? AND itemId = ?", ["File", id]],
];

/** Support can ask a device for any of its databases, so the location knows which ones there are. */
export const recordDatabaseFiles = async (): Promise<void> => {
  const [databases, rows] = await Promise.all([
    findExistingDatabases(),
    dbManager.runReadQuery("SELECT id, local FROM File WHERE type = ? AND local LIKE '%.db'", [TYPE]),
  ]);
  const onDisk = databases.map(({ filename }) => filename);
  const recorded = rows.map(({ local }) => local);
  const changes = [
    ...onDisk.filter((name) => !recorded.includes(name)).flatMap(record),
    ...rows
      .filter(({ local }) => !onDisk.includes(local as string))
      .flatMap(({ id }) => forget(id as string)),
  ];
  if (changes.length > 0) await dbManager.runWriteQuery(changes);
};
