import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { selectIsLoadingLocations, updateLocations } from "../../state/auth/storedLocations";

/** Compares the stored names with the server's once for each showing. True while it does. */
export const useLocationsUpdateChecker = (): boolean => {
  const dispatch = useDispatch();
  useEffect(() => void dispatch(updateLocations()), [dispatch]);
  return useSelector(selectIsLoadingLocations);
};
