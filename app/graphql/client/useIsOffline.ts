import { useSelector } from "react-redux";
import { selectIsDeviceOnline } from "../../state/syncInfo";

/** For controls that can do nothing without a connection. For data of the server, `QueryState` shows it. */
export const useIsOffline = (): boolean => !useSelector(selectIsDeviceOnline);
