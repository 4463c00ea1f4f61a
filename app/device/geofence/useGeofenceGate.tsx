import type { ReactElement } from "react";
import { useSelector } from "react-redux";
import { t } from "../../core/translator";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import { selectIsDeviceInGeofenceRange, selectIsGeofenceEnabled } from "../../state/settings/selectors";
import { selectSystemGeolocationInfo } from "../../state/system";
import { DeviceOutOfRange, LocationUnknown, NoLocationAccess } from "./messages";
import { useCheckPermission } from "./useCheckPermission";

/** Why this device may not show lists where it is now. Null when it may. */
export const useGeofenceGate = (): ReactElement | null => {
  const isGeofenceEnabled = useSelector(selectIsGeofenceEnabled);
  const isPersonal = useSelector(selectIsPersonalOrEmployeeDevice);
  const permission = useCheckPermission("LOCATION");
  const position = useSelector(selectSystemGeolocationInfo);
  const isInside = useSelector(selectIsDeviceInGeofenceRange);
  if (!isGeofenceEnabled || !isPersonal) return null;
  if (permission !== "granted") return <NoLocationAccess />;
  if (!position) return <LocationUnknown module={t("Lists")} />;
  return isInside ? null : <DeviceOutOfRange module={t("Lists")} />;
};
