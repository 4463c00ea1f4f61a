import type { ReactElement } from "react";
import { useSelector } from "react-redux";
import { Loader } from "../../components";
import type { State } from "../../core/store/state";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import { selectIsDeviceInGeofenceRange } from "../../state/settings/selectors";
import { selectSystemGeolocationInfo } from "../../state/system";
import { DeviceOutOfRange, LocationUnknown, NoLocationAccess } from "./messages";
import { useCheckPermission } from "./useCheckPermission";

/**
 * The message for an area that this device may not show where it is now. Null when it may. `module` is the area's
 * translated name.
 */
export const useGeofenceGate = (
  selectIsEnabled: (state: State) => boolean,
  module: string,
): ReactElement | null => {
  const isGeofenceEnabled = useSelector(selectIsEnabled);
  const isPersonal = useSelector(selectIsPersonalOrEmployeeDevice);
  const permission = useCheckPermission("LOCATION");
  const position = useSelector(selectSystemGeolocationInfo);
  const isInside = useSelector(selectIsDeviceInGeofenceRange);
  if (!isGeofenceEnabled || !isPersonal) return null;
  // Waits, so that nobody reads for a moment that the permission is missing.
  if (permission === null) return <Loader delay={300} />;
  // Safari calls it "unasked" also after people have allowed it. A position tells that they have.
  const isAllowed = permission === "granted" || (permission === "unasked" && position !== null);
  if (!isAllowed) return <NoLocationAccess />;
  if (!position) return <LocationUnknown module={module} />;
  return isInside ? null : <DeviceOutOfRange module={module} />;
};
