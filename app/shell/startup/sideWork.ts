import { isFlagEnabled } from "../../core/application/devFlags";
import { attempt } from "../../core/async/attempt";
import { removeLeftBackups } from "../../credentials/leftBackups";
import { setLocationAccessTime } from "../../credentials/storedLocations";
import { dbManager } from "../../database";
import { populateUtilityLabels } from "../../labels/utilityLabels/populateUtilityLabels";
import { hydrateCompanyLanguages } from "../../settings/tasks/hydrateSettings";
import type { LocationCredentials } from "../../state/auth/storedLocations";
import { requestPushNotificationPermissions } from "../push/registration";
import { hydrateVisuals } from "../visuals/hydrateVisuals";
import { syncDbWithOnDiskDatabaseFiles } from "./databaseFiles";
import { setDeviceInfo, setLauncherVersion } from "./deviceInfo";
import { hydrateInvoiceItemTypeCategoryInfo } from "./invoiceCategory";
import { removeLeftPhotos } from "./leftPhotos";

/** Does the part of a start that no first screen needs. A failed step doesn't stop the others. */
export async function doSideWork(context: LocationCredentials): Promise<void> {
  const { locationId, companyId } = context;
  await attempt("UTILITY_LABELS_NOT_WRITTEN", () =>
    dbManager.runWriteQuery(populateUtilityLabels(locationId, companyId)),
  );
  await attempt("LOCATION_ACCESS_TIME_FAILED", () => setLocationAccessTime(context));
  await attempt("VISUALS_NOT_READ", hydrateVisuals);
  await attempt("LANGUAGES_NOT_READ", hydrateCompanyLanguages);
  await attempt("INVOICE_CATEGORY_NOT_READ", hydrateInvoiceItemTypeCategoryInfo);
  // Before the next step, which tells the server of all that are there.
  await attempt("LEFT_BACKUPS_NOT_REMOVED", () => removeLeftBackups(locationId));
  await attempt("DATABASE_FILES_NOT_RECORDED", syncDbWithOnDiskDatabaseFiles);
  await attempt("SET_DEVICE_INFO_FAILED", () => setDeviceInfo(dbManager));
  await attempt("FAILED_TO_UPDATE_TARVO_LAUNCHER_VERSION", () => setLauncherVersion(dbManager));
  await attempt("LEFT_PHOTOS_NOT_REMOVED", removeLeftPhotos);
  // Last, as it can wait for the person's answer.
  if (isFlagEnabled("PUSH_NOTIFICATIONS")) await requestPushNotificationPermissions();
}
