import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, real, text } from "./declare";

export const Printer = entity("Printer", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    active: int({ default: 1 }),
    name: text(),
    serial: text(),
    manufacturer: text(),
    model: text(),
    firmware: text(),
    ipAddress: text(),
    labelHorizontalOffset: int(),
    labelOrientation: text(),
    /** Width and height in inches joined by "x", or the width alone for continuous stock. */
    labelSize: text(),
    labelVerticalOffset: int(),
    port: int(),
    darkness: int(),
    speed: int(),
    /** JSON: the interfaces set up for the printer. When empty, the printer is reached by Wi-Fi. */
    connectionType: text(),
    backupPrinterId: text(),
    locationId: text(),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
    /** The default printer of its label size. */
    isDefault: int({ default: 0 }),
    /** Every device of the location may use it. */
    isShared: int({ notNull: true, default: 0 }),
    lastSuccessfulPrint: int({ default: null }),
    /** Milliseconds, while `lastSuccessfulPrint` is in seconds. */
    lastFailedPrint: int({ default: null }),
    dpi: int(),
    lastKnownStatus: text(),
    lastStatusCheckTime: int(),
    labelMediaId: text(),
    separation: text(),
  },
});

/** The printers that a device uses. */
export const DeviceHasPrinter = entity("DeviceHasPrinter", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    deviceId: text({ index: true }),
    printerId: text({ index: true }),
    locationId: text(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
    printOrder: int({ notNull: true, default: 0 }),
  },
});

/** A label stock that printers are set up with. */
export const LabelMedia = entity("LabelMedia", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    parentId: text({ index: true }),
    name: text(),
    /** Inches. */
    width: real(),
    /** Inches; none for continuous stock. */
    height: real(),
    printSpeed: int(),
    printDarkness: int(),
    separation: text(),
    backgroundId: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});
