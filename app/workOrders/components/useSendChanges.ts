import { useEffect } from "react";
import { useDispatch } from "react-redux";
import { syncUp } from "../../state/syncInfo";

/**
 * Sends this device's changes, for screens that read work orders from the server: it may not know one that was just
 * made or closed here.
 */
export const useSendChanges = (): void => {
  const dispatch = useDispatch();
  useEffect(() => void dispatch(syncUp()), [dispatch]);
};
