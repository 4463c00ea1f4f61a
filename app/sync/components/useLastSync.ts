import { useSelector } from "react-redux";
import { useCurrent } from "../../components/useCurrent";
import { fromSeconds, getTimeToUsingDefaultConfig, nowInSeconds } from "../../core/time";
import { selectLastSynced } from "../../state/syncInfo";

const MINUTE = 60_000;

/** How long ago the device last synced: "5m ago". */
export const useLastSync = (): string => {
  const lastSynced = useSelector(selectLastSynced);
  // It is the server's time, which may be a moment ahead.
  return useCurrent(
    () => getTimeToUsingDefaultConfig(fromSeconds(Math.min(lastSynced, nowInSeconds()))),
    MINUTE,
  );
};
