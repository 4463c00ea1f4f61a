import coerce from "semver/functions/coerce";
import gt from "semver/functions/gt";
import gte from "semver/functions/gte";
import lt from "semver/functions/lt";
import valid from "semver/functions/valid";
import { kiosk } from "../../platform/kiosk";
import { NO_LAUNCHER_VERSION } from "./launcherVersion";

// Launchers with versions between these two can't update themselves.
const NOT_INSTALLED_VERSION = NO_LAUNCHER_VERSION;
const SELF_UPDATING_VERSION = "3.0.0";
/** From this version on, a launcher can be asked to update this application. */
const ASKING_VERSION = "3.2.0";

/** The given version or the launcher's own, with three numbers: "3.4" becomes "3.4.0". */
const resolveVersion = async (name?: string): Promise<string> => {
  const known = name ?? (await kiosk.getLauncherVersion())?.name;
  return valid(known) ?? coerce(known)?.version ?? NO_LAUNCHER_VERSION;
};

const test = async (isMet: (version: string) => boolean, name?: string): Promise<boolean> =>
  kiosk.isSupported && isMet(await resolveVersion(name));

export const canLauncherAskForKevraUpdate = (name?: string): Promise<boolean> =>
  test((version) => gte(version, ASKING_VERSION), name);

export const launcherNeedsKevraUpdate = (): Promise<boolean> =>
  test((version) => gt(version, NOT_INSTALLED_VERSION) && lt(version, SELF_UPDATING_VERSION));
