import { useEffect, useEffectEvent, useState } from "react";
import { useSelector } from "react-redux";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import type { PopupProps } from "./host";

/** For a pop-up that shows or changes what one person may: it goes as soon as that person is not signed in any more. */
export const useCancelWithPerson = ({ cancel }: Pick<PopupProps, "cancel">): void => {
  const personId = useSelector(selectAuthedPersonId);
  const [openedBy] = useState(personId);
  const end = useEffectEvent(cancel);
  useEffect(() => {
    if (personId !== openedBy) end();
  }, [personId, openedBy]);
};
