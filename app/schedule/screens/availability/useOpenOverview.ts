import { determineOverviewUrl } from "../../availability/requests";
import { useProxyPersonId } from "../../proxyMode";
import { useAnimatedRouter } from "../../router";

/** Opens the overview of the person whom the screen is about. */
export const useOpenOverview = (): (() => void) => {
  const { pushUp } = useAnimatedRouter();
  const proxyModeForPersonId = useProxyPersonId();
  return () => pushUp(determineOverviewUrl(proxyModeForPersonId), { state: { proxyModeForPersonId } });
};
