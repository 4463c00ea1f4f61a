import { createContext, useContext } from "react";
import { useSelector } from "react-redux";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/**
 * The person for whom an area is kept, with what they have begun there. While they are signed out, the area is hidden,
 * but its queries still read their data.
 */
export const OwnerContext = createContext<string | undefined>(undefined);

/** The person for whom queries are answered: the one for whom the area is kept, or else whoever is signed in. */
export const useOwner = (): string | undefined => {
  const signedInId = useSelector(selectAuthedPersonId);
  return useContext(OwnerContext) ?? signedInId;
};
