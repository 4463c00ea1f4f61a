import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { selectIsLoadingLocations, updateLocations } from "../../state/auth/storedLocations";

/** Asks the server once for the locations' present names. True while it does. */
export const useLocationsUpdateChecker = (): boolean => {
  const dispatch = useDispatch();
  useEffect(() => void dispatch(updateLocations()), [dispatch]);
  return useSelector(selectIsLoadingLocations);
};
