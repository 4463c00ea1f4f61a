import { formatColor } from "../../components/theme/color";
import { FILE_TYPES } from "../../core/constants";
import { STORAGE_KEY } from "../../core/storageKeys";
import { dispatchAction, getState } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { getFullPath } from "../../database/paths";
import { keyValue } from "../../platform/keyValue";
import { getCompanyLocationDeviceIds } from "../../state/auth/deviceAuth";
import { type ExternalDisplay, type Visuals, updateItems } from "../../state/visuals";

const readLogoUri = async (locationId: string | null): Promise<string | undefined> => {
  const [row] = await dbManager.runReadQuery(
    "SELECT local FROM File WHERE type = ? AND active = 1 AND isThumb = 0 LIMIT 1",
    [FILE_TYPES.LOGO],
  );
  return row?.local && locationId ? `file://${getFullPath(row.local as string, locationId)}` : undefined;
};

const readPrimaryColor = async (companyId: string | null): Promise<string | undefined> => {
  const [row] = await dbManager.runReadQuery("SELECT primaryColor FROM Company WHERE id = ?", [companyId]);
  return formatColor(row?.primaryColor as string | null | undefined);
};

/** The stored size for the attached screen. Undefined if there is none. */
const readExternalDisplay = async (): Promise<ExternalDisplay | undefined> => {
  const text = await keyValue.get(STORAGE_KEY.EXTERNAL_DISPLAY_CONFIG);
  try {
    const { scaleFactor } = JSON.parse(text ?? "{}") as Partial<ExternalDisplay>;
    return typeof scaleFactor === "number" && scaleFactor > 0 ? { scaleFactor } : undefined;
  } catch {
    return undefined;
  }
};

/** Reads the company's colours and logo, and the size of things on an attached screen. */
export const hydrateVisuals = async (): Promise<void> => {
  const { companyId, locationId } = await getState(getCompanyLocationDeviceIds);
  const [logoUri, primaryColor, externalDisplay] = await Promise.all([
    readLogoUri(locationId),
    readPrimaryColor(companyId),
    readExternalDisplay(),
  ]);
  const found: Partial<Visuals> = {
    ...(logoUri && { logoUri }),
    ...(primaryColor && { primaryColor }),
    ...(externalDisplay && { externalDisplay }),
  };
  if (Object.keys(found).length > 0) await dispatchAction(updateItems(found));
};
