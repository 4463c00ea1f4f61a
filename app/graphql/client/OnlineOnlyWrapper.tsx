import type { ReactNode } from "react";
import { useSelector } from "react-redux";
import { NETWORK_STATUS } from "../../core/constants";
import { selectConnectivityStatus } from "../../state/syncInfo";

export const useIsOffline = (): boolean => {
  const status = useSelector(selectConnectivityStatus);
  return status === NETWORK_STATUS.NONE || status === NETWORK_STATUS.UNKNOWN;
};

/** For what only the server can do. `renderOffline` says so while there is no connection. */
export const OnlineOnlyWrapper = ({
  children,
  renderOffline = null,
}: {
  readonly children: ReactNode;
  readonly renderOffline?: ReactNode;
}) => (useIsOffline() ? renderOffline : children);
