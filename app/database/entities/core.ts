import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

/** One row for each changed row that still has to reach the server. */
export const DirtyEvent = entity("DirtyEvent", {
  unique: [["tableName", "itemId"]],
  columns: {
    id: int({ key: true, notNull: true, autoIncrement: true }),
    tableName: text({ notNull: true }),
    itemId: text({ notNull: true }),
  },
});

/** The order in which tables are uploaded, parents before children; filled anew on each connection. */
export const SyncUpOrder = entity("SyncUpOrder", {
  temporary: true,
  checkIfExists: true,
  columns: {
    tableName: text({ key: true, notNull: true }),
    sortOrder: int({ notNull: true, default: 0 }),
  },
});

/** The row "APP" holds the server time of the last completed download. */
export const LastSyncedTimes = entity("LastSyncedTimes", {
  columns: {
    id: text({ key: true }),
    timestamp: int(),
  },
});

/** The migration runner creates this table itself, with `id` as its key in SQL; rows are addressed by `name`. */
export const Migration = entity("Migration", {
  columns: {
    id: text({ default: newId }),
    name: text({ key: true }),
    applyTime: int(),
    syncTime: int({ default: null }),
  },
});

export const FeatureToggle = entity("FeatureToggle", {
  sync: "down",
  columns: {
    uniqueId: text({ key: true }),
    activated: int({ default: 0 }),
    /** Set on this device only; wins over `activated`. */
    localActivated: int({ syncDown: false }),
    syncedTime: int(),
  },
});

/** Values that the servers share with every location, such as the extra label fonts under "FONTS". */
export const SharedConstant = entity("SharedConstant", {
  sync: "down",
  columns: {
    id: text({ key: true, notNull: true }),
    parentId: text({ notNull: true }),
    name: text(),
    description: text(),
    value: text(),
    createTime: int(),
    updateTime: int({ notNull: true }),
    active: int({ notNull: true, default: 1 }),
    syncedTime: int(),
  },
});
