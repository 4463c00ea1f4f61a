import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { position } from "../../platform/position";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import { selectIsPositionNeeded } from "../../state/settings/selectors";
import { updateGeolocationInfo } from "../../state/system";

/** Follows a person's own device while its company keeps something to the location. */
export const GeolocationManagementContainer = () => {
  const dispatch = useDispatch();
  const isPersonal = useSelector(selectIsPersonalOrEmployeeDevice);
  const isNeeded = useSelector(selectIsPositionNeeded);
  const isFollowed = isPersonal && isNeeded;
  useEffect(() => {
    if (!isFollowed) return undefined;
    return position.watch((info) => dispatch(updateGeolocationInfo(info)));
  }, [dispatch, isFollowed]);
  return null;
};
