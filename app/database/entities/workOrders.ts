import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";
import { itemResultColumns } from "./itemResults";
import { listInstanceColumns } from "./lists";

/** A work order has the columns of a list, and its properties those of answers. */
export const WorkOrderInstance = entity("WorkOrderInstance", {
  sync: "both",
  columns: { ...listInstanceColumns, contentGroupId: text({ syncUp: false }) },
});

export const WorkOrderInstanceProperty = entity("WorkOrderInstanceProperty", {
  sync: "both",
  columns: itemResultColumns,
});

/** The part that a property plays in its work order, such as its priority. Copied from the template. */
export const WorkOrderInstanceHasPropertyAttribute = entity("WorkOrderInstanceHasPropertyAttribute", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    listInstanceId: text({ index: true }),
    itemResultId: text({ index: true }),
    type: text(),
    active: int({ notNull: true, default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
    dirtyTime: int(),
  },
});

/** An asset, such as a freezer, has the columns of a list, too. */
export const AssetInstance = entity("AssetInstance", {
  sync: "both",
  columns: { ...listInstanceColumns, contentGroupId: text() },
});

export const AssetInstanceProperty = entity("AssetInstanceProperty", {
  sync: "down",
  columns: itemResultColumns,
});
