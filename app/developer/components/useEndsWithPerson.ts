import { useEffect, useEffectEvent } from "react";
import { getContextInfo, subscribe } from "../../core/context";

/**
 * Closes a pop-up when the person changes. Other pop-ups may stay with what somebody has typed, but the next person
 * must not see what these show to the maker's people.
 */
export const useEndsWithPerson = (cancel: () => void): void => {
  const end = useEffectEvent(cancel);
  useEffect(() => {
    const { personId } = getContextInfo();
    return subscribe((context) => {
      if (context.personId !== personId) end();
    });
  }, []);
};
