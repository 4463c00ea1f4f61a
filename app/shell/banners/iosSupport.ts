import { now, onLocalDay } from "../../core/time";
import { device } from "../../platform/device";

const OLDEST_MAJOR = 13;
const OLDEST_MINOR = 4;
const END_OF_SUPPORT = "2024-10-31";

/**
 * Whether this version of iOS is no longer supported, or soon won't be. Without a second number in the version it says
 * nothing.
 */
export const isIosVersionLeaving = ({ platform, systemVersion } = device.info): boolean => {
  if (platform !== "ios") return false;
  const [major = Number.NaN, minor = Number.NaN] = systemVersion
    .split(".")
    .map((part) => Number.parseInt(part, 10));
  return major < OLDEST_MAJOR || (major === OLDEST_MAJOR && minor < OLDEST_MINOR);
};

export const hasIosSupportEnded = (): boolean => now().isAfter(onLocalDay(END_OF_SUPPORT));
