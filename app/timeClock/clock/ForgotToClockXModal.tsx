import { useState } from "react";
import type { HomePopupProps } from "../home/usePopups";
import type { PunchPhoto } from "../records/punches";
import { isClockedIn } from "../rules/punchState";
import { MissedPunch } from "./MissedPunch";

/** For whoever forgot to clock out, or to clock in. It stays with that when the punch is stored. */
export const ForgotToClockXModal = (props: HomePopupProps & { readonly photo?: PunchPhoto }) => {
  const [isAtWork] = useState(isClockedIn(props.person));
  return <MissedPunch {...props} action={isAtWork ? "CLOCK_OUT" : "CLOCK_IN"} />;
};
