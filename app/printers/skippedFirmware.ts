/*
 * Remembers, as a JSON list in the key-value storage, the printers for which no firmware should be
 * offered.
 */
import { logLabels } from "../core/logging";
import { STORAGE_KEY } from "../core/storageKeys";
import { createQueue } from "../platform/createQueue";
import { keyValue } from "../platform/keyValue";

const KEY = STORAGE_KEY.SKIPPED_FIRMWARE_UPDATE_PRINTERS;
/**
 * Adding a name is a read followed by a write. Two of them at once would both read the old list,
 * and the later write would drop the other's name.
 */
const inTurn = createQueue();

/** Stops offering firmware for this printer, also after a restart of the application. */
export const skipFirmwareUpdates = (printerName: string): Promise<void> =>
  inTurn(async () => {
    const stored = await keyValue.get(KEY);
    const names: unknown = stored ? JSON.parse(stored) : [];
    if (!Array.isArray(names)) throw new Error("The list of skipped printers is none");
    if (!names.includes(printerName)) await keyValue.set(KEY, JSON.stringify([...names, printerName]));
  }).catch((error: unknown) => logLabels.error("FIRMWARE_UPDATE_NOT_SKIPPED", error));
