import { useSelector } from "react-redux";
import { selectIsSchedulingAdminAndUp } from "../state/auth/personAuth";
import { useAnimatedRouter } from "./router";

/** What routes carry while a manager acts for somebody. */
export interface ProxyState {
  readonly proxyModeForPersonId?: string;
}

/**
 * For whom a manager acts, as the route's state or its address says. Nobody else acts for others, whatever route they are
 * on: a device is shared.
 */
export const useProxyPersonId = (): string | undefined => {
  const { location } = useAnimatedRouter();
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  if (!isManager) return undefined;
  const { proxyModeForPersonId } = (location.state ?? {}) as ProxyState;
  return (
    proxyModeForPersonId ?? new URLSearchParams(location.search).get("proxyModeForPersonId") ?? undefined
  );
};
