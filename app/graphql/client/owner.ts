import { useContext } from "react";
import { useSelector } from "react-redux";
import { PlaceContext } from "../../components/portal/Portal";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/** The person for whom queries are answered: the one for whom their place is kept, or else whoever is signed in. */
export const useOwner = (): string | undefined => {
  const signedInId = useSelector(selectAuthedPersonId);
  return useContext(PlaceContext).owner?.personId ?? signedInId;
};
