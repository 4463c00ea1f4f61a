import { createContext, useContext } from "react";
import { useSelector } from "react-redux";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/**
 * For an area that hides its screens from everybody while their person is signed out: their data stay, and with them what
 * somebody has begun there.
 */
export const OwnerContext = createContext<string | undefined>(undefined);

/** For whom queries are answered: whoever is signed in, unless the area is kept for somebody. */
export const useOwner = (): string | undefined => {
  const signedInId = useSelector(selectAuthedPersonId);
  return useContext(OwnerContext) ?? signedInId;
};
