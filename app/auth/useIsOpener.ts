import { useState } from "react";
import { useSelector } from "react-redux";
import { selectAuthedPersonId } from "../state/auth/personAuth";

/**
 * For a pop-up that stays with what somebody has entered: false while another person, or nobody, is signed in, who must not
 * read it. What nobody's session has opened is everybody's.
 */
export const useIsOpener = (): boolean => {
  const personId = useSelector(selectAuthedPersonId);
  const [openedBy] = useState(personId);
  return openedBy === undefined || personId === openedBy;
};
