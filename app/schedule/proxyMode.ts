import { useSelector } from "react-redux";
import { selectAuthedPersonId, selectIsSchedulingAdminAndUp } from "../state/auth/personAuth";
import { useAnimatedRouter } from "./router";

const KEY = "proxyModeForPersonId";

/**
 * The other person for whom a manager acts on this screen, from its address or its state. Undefined for everybody else,
 * who may have signed in where a manager was.
 */
export const useProxyPersonId = (): string | undefined => {
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  const ownPersonId = useSelector(selectAuthedPersonId);
  const { location } = useAnimatedRouter();
  if (!isManager) return undefined;
  const { [KEY]: given } = (location.state ?? {}) as { readonly [KEY]?: string | null };
  const personId = new URLSearchParams(location.search).get(KEY) || given || undefined;
  return personId === ownPersonId ? undefined : personId;
};
