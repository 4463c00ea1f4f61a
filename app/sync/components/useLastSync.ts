import { useSelector } from "react-redux";
import { useCurrent } from "../../components/useCurrent";
import { fromSeconds, getTimeToUsingDefaultConfig, nowInSeconds } from "../../core/time";
import { selectLastSynced } from "../../state/syncInfo";

const MINUTE = 60_000;

/** How long ago the last sync was, such as "5m ago". */
export const useLastSync = (): string => {
  const lastSynced = useSelector(selectLastSynced);
  // The time comes from the server, whose clock may be a moment ahead.
  return useCurrent(
    () => getTimeToUsingDefaultConfig(fromSeconds(Math.min(lastSynced, nowInSeconds()))),
    MINUTE,
  );
};
