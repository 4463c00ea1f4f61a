import { useEffect, useRef } from "react";
import { useDispatch, useSelector } from "react-redux";
import { type DevicePosition, position } from "../../platform/position";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import { selectIsPositionNeeded } from "../../state/settings/selectors";
import { updateGeolocationInfo } from "../../state/system";

/** Gives the function that ends it. */
const follow = (tell: (place: DevicePosition | null) => void): (() => void) => {
  // Whoever withdraws the permission, or gave it for one visit only, may be elsewhere by now.
  const stopForgetting = position.subscribePermission((permission) => {
    if (permission !== "granted") tell(null);
  });
  const stopWatching = position.watch(tell);
  return () => {
    stopForgetting();
    stopWatching();
  };
};

/** Follows the position of a person's own device, if the company restricts something to the location. */
export const GeolocationManagementContainer = () => {
  const dispatch = useDispatch();
  const isPersonal = useSelector(selectIsPersonalOrEmployeeDevice);
  const isNeeded = useSelector(selectIsPositionNeeded);
  const stop = useRef<(() => void) | null>(null);
  useEffect(() => {
    if (isNeeded && isPersonal) stop.current ??= follow((place) => dispatch(updateGeolocationInfo(place)));
    // Doesn't stop for `isPersonal`: a device that is being set up anew counts as shared for a while.
    if (isNeeded) return;
    stop.current?.();
    stop.current = null;
  }, [dispatch, isNeeded, isPersonal]);
  useEffect(() => () => stop.current?.(), []);
  return null;
};
