import { StorageFullError } from "../platform/sqlite";
import { t } from "./translator";

/** Other files than databases fail with the browser's own error. */
const isStorageFull = (error: unknown): boolean =>
  error instanceof StorageFullError || (error instanceof Error && error.name === "QuotaExceededError");

/** What to tell when something could not be stored for want of room; null when it has another reason. */
export const getFullDeviceText = (error: unknown): string | null =>
  isStorageFull(error)
    ? t(
        "This device has no free storage left. Make some room, for example by deleting photos, and try again.",
      )
    : null;
