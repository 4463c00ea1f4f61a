import type { ReactNode } from "react";
import { useSelector } from "react-redux";
import { selectIsDeviceOnline } from "../../state/syncInfo";

export const useIsOffline = (): boolean => !useSelector(selectIsDeviceOnline);

/** For what only the server can do. `renderOffline` says so while there is no connection. */
export const OnlineOnlyWrapper = ({
  children,
  renderOffline = null,
}: {
  readonly children: ReactNode;
  readonly renderOffline?: ReactNode;
}) => (useIsOffline() ? renderOffline : children);
