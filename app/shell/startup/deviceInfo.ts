/*
 * Keeps two rows of the local database in line with the device: its system and application
 * versions, and the version of the launcher. Both functions read the stored row, compare it with
 * the current values and save just when something differs. Neither creates a row; they throw if
 * there is none, so the location's data has to be there first.
 */
import { getContextInfo } from "../../core/context";
import { onError } from "../../core/logging";
import type { dbManager } from "../../database";
import { getTarvoLauncherVersionAsync } from "../../device/kiosk/launcherVersion";
import { device } from "../../platform/device";

/**
 * Falls back to the stored value, so that a failed read doesn't look like a change and overwrite a
 * good user agent with null.
 */
const readUserAgent = async (known: string | null | undefined): Promise<string | null> => {
  try {
    return await device.userAgent();
  } catch (error) {
    onError("FAILED TO GET DEVICE USER AGENT", error);
    return known ?? null;
  }
};

/**
 * Records the device's system and versions for the server. Writes only differences, since an unsent row keeps out the
 * server's.
 */
export const setDeviceInfo = async (db: typeof dbManager): Promise<void> => {
  const devices = db.connections.write.getRepository("Device");
  const id = getContextInfo().deviceId;
  // Without a device id in the context there is no lookup, and the error below follows as for a
  // missing row.
  const stored = id ? await devices.findOne({ where: { id } }) : null;
  if (!stored) throw new Error("No device found");
  const { info } = device;
  const described = {
    platform: info.platform,
    uniqueId: info.uniqueId,
    manufacturer: info.manufacturer,
    model: info.model,
    systemName: info.systemName,
    brand: info.brand,
    userAgent: await readUserAgent(stored.userAgent),
    bundleId: info.bundleId,
    buildNumber: info.buildNumber,
    version: info.version,
    osVersion: info.systemVersion,
  };
  // The comparison is strict, and one differing value is enough to write the whole set. If just
  // `version` went from "1.0" to "1.1", all eleven fields are updated.
  const isUnchanged = Object.entries(described).every(
    ([key, value]) => stored[key as keyof typeof described] === value,
  );
  if (isUnchanged) return;
  devices.update({ id: stored.id, ...described });
  await devices.save();
};

/** Records the version of the launcher, which only the maker's own tablets have. */
export const setLauncherVersion = async (db: typeof dbManager): Promise<void> => {
  const hardware = db.connections.write.getRepository("PhysicalDevice");
  // No id is needed here: the row is taken without a condition.
  const stored = await hardware.findOne({});
  if (!stored) throw new Error("No physical device found");
  const tarvoLauncherVersion = await getTarvoLauncherVersionAsync();
  if (stored.tarvoLauncherVersion === tarvoLauncherVersion) return;
  hardware.update({ id: stored.id, tarvoLauncherVersion });
  await hardware.save();
};
