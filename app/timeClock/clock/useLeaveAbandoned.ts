import { useEffect, useState } from "react";
import { useSelector } from "react-redux";
import { type Abandoned, useAbandoned } from "../../components/useAbandoned";
import { useStable } from "../../components/useStable";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import { isAdminPunch } from "../rules/whoPunches";

/** Like `useAbandoned`, and also leaves when an admin who opened it for somebody else is signed out. */
export const useLeaveAbandoned = (person: Parameters<typeof isAdminPunch>[1], options: Abandoned): void => {
  const isForSomebodyElse = isAdminPunch(useSelector(selectAuthedPerson), person);
  const [wasForSomebodyElse] = useState(isForSomebodyElse);
  const hasAdminLeft = wasForSomebodyElse && !isForSomebodyElse;
  const end = useStable(options.leave);
  useEffect(() => {
    if (hasAdminLeft) end();
  }, [hasAdminLeft, end]);
  useAbandoned(options);
};
