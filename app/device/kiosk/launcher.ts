import coerce from "semver/functions/coerce";
import gt from "semver/functions/gt";
import gte from "semver/functions/gte";
import lt from "semver/functions/lt";
import valid from "semver/functions/valid";
import { kiosk } from "../../platform/kiosk";
import { NO_LAUNCHER_VERSION } from "./launcherVersion";

// Launchers between these two cannot bring themselves up to date.
const NOT_INSTALLED_VERSION = NO_LAUNCHER_VERSION;
const SELF_UPDATING_VERSION = "3.0.0";
/** From here on a launcher looks for a new version of this application when it is asked. */
const ASKING_VERSION = "3.2.0";

/** "3.4" counts as 3.4.0. */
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
