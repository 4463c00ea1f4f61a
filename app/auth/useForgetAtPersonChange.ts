import { useState } from "react";
import { useSelector } from "react-redux";
import { selectAuthedPersonId } from "../state/auth/personAuth";

/**
 * Calls `forget` when somebody is signed in or out, for a form that stays. A password that was typed into it has to go,
 * since anybody could have it shown.
 */
export const useForgetAtPersonChange = (forget: () => void): void => {
  const personId = useSelector(selectAuthedPersonId);
  const [typist, setTypist] = useState(personId);
  if (personId === typist) return;
  setTypist(personId);
  forget();
};
