import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

/** Holds this device and the others of the location, so every read and write has to name the id. */
export const Device = entity("Device", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    defaultPrinter: text(),
    tasksDueTextChangedDate: int(),
    osVersion: text(),
    name: text(),
    udId: text(),
    dirtyTime: int(),
    locationId: text(),
    createTime: int(),
    tasksDueSpokenTextEnabled: int(),
    /** Minutes before a list is due at which its alert fires. */
    tasksDueAlertWindow: int(),
    syncBackEnabled: int(),
    tasksDisplayAlert: int(),
    tasksDueAlert: int(),
    syncedTime: int(),
    companyId: text(),
    active: int({ default: 1 }),
    tasksDueSoundIndex: int(),
    tasksDisplaySoundIndex: int(),
    deviceType: text(),
    tasksDisplaySpokenText: text(),
    tasksDisplaySpokenTextEnabled: int(),
    tasksDisplayTextChangedBy: text(),
    tasksDisplayTextChangedDate: int(),
    /** JSON. */
    preferences: text(),
    updateTime: int(),
    syncBackUntilDate: int(),
    tasksDueSpokenText: text(),
    tasksDueTextChangedBy: text(),
    tasksDueRepeatConfig: int({ default: 0 }),
    uniqueId: text(),
    manufacturer: text(),
    model: text(),
    systemName: text(),
    brand: text(),
    userAgent: text(),
    bundleId: text(),
    buildNumber: text(),
    version: text(),
    parallelTranslationsEnabled: int(),
    pushToken: text(),
    platform: text(),
    personId: text(),
    physicalDeviceId: text(),
    shouldShowWorkflowsWithinList: int({ default: 0 }),
  },
});

/** One row: the hardware, shared by the device's records in all its locations. */
export const PhysicalDevice = entity("PhysicalDevice", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    pushToken: text(),
    userId: text(),
    platform: text(),
    createTime: int({ notNull: true, default: nowInSeconds }),
    updateTime: int({ notNull: true, default: nowInSeconds }),
    active: int({ notNull: true, default: 1 }),
    syncedTime: int(),
    tarvoLauncherVersion: text({ default: null }),
  },
});

/** Stored in `Peripheral.type`. */
export const PeripheralType = { LabelPrinter: 1, GeneralPrinter: 2, TemperatureProbe: 3, Sensor: 4 } as const;

/** Probes and sensors that measured a checklist answer. */
export const Peripheral = entity("Peripheral", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    serial: text({ index: true }),
    uuid: text({ index: true }),
    name: text(),
    descriptor: text(),
    type: int(),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    active: int({ default: 1 }),
    locationId: text(),
    syncedTime: int(),
  },
});

export const CommandStatus = {
  Pending: "PENDING",
  Running: "RUNNING",
  Success: "SUCCESS",
  Error: "ERROR",
} as const;

/** Commands that the server sends to devices, such as a request to print labels. */
export const MobileAppCommand = entity("MobileAppCommand", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    type: text(),
    /** When NULL, any device of the location may run the command. */
    targetDeviceId: text(),
    locationId: text(),
    status: text(),
    /** JSON. */
    data: text(),
    /** JSON. */
    result: text(),
    errorCode: text(),
    createTime: int(),
    updateTime: int(),
    completionTime: int(),
    active: int({ default: 1 }),
    receivedTime: int({ syncDown: false }),
    syncedTime: int(),
  },
});
