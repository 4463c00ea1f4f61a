import { useEffect, useEffectEvent } from "react";
import { getContextInfo, subscribe } from "../../core/context";

/** Other pop-ups wait with what somebody has typed. What the maker's people see here never stays for the next person. */
export const useEndsWithPerson = (cancel: () => void): void => {
  const end = useEffectEvent(cancel);
  useEffect(() => {
    const { personId } = getContextInfo();
    return subscribe((context) => {
      if (context.personId !== personId) end();
    });
  }, []);
};
