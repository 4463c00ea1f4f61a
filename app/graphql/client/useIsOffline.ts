import { useSelector } from "react-redux";
import { selectIsDeviceOnline } from "../../state/syncInfo";

/** For controls that can do nothing without a connection. Of what the server answers, `QueryState` says it. */
export const useIsOffline = (): boolean => !useSelector(selectIsDeviceOnline);
