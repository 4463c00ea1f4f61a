import { add, type Change, dropIndex, index, type ListedMigration } from "./changes";

/**
 * Each change of the declared tables since number 149, oldest first; `latest.ts` names the last one. What is released never
 * changes. They are applied in the order of their names, which have the time of creation in milliseconds, all thirteen
 * digits:
 *
 *     migration1735689600000: [create("Supplier", ["id TEXT PRIMARY KEY", "name TEXT", "active INT DEFAULT 1"])],
 *     migration1735776000000: [add("Supplier", "phone", "TEXT"), index("Supplier", "Supplier_phone", ["phone"])],
 *
 * New tables and columns are downloaded by themselves. Where devices have lost rows, their tables have to be named:
 *
 *     migration1735862400000: { changes: [], resyncTables: ["Supplier"] },
 */
export const laterMigrations: Readonly<Record<string, readonly Change[] | ListedMigration>> = {
  migration1798232400000: [add("Phone", "typedNumber", "text")],
  migration1798416000000: [
    index("DateCodeLabel", "DateCodeLabel_dateCodeId_active", ["dateCodeId", "active"]),
    dropIndex("DateCodeLabel", "DateCodeLabel_dateCodeId"),
    index("File", "File_type", ["type"]),
    index("ListInstance", "ListInstance_listId_completionTime", ["listId", "completionTime"]),
    dropIndex("ListInstance", "ListInstance_listId"),
  ],
  migration1798761600000: { changes: [], resyncTables: ["ItemOptionSet", "ItemOption", "ItemScore"] },
};
