import { useState } from "react";
import type { HomePopupProps } from "../home/usePopups";
import type { PunchPhoto } from "../records/punches";
import { isClockedIn } from "../rules/punchState";
import { MissedPunch } from "./MissedPunch";

/**
 * Enters a forgotten clock-out, or a forgotten clock-in. The state keeps which one, since the stored punch changes it
 * while the form is still open.
 */
export const ForgotToClockXModal = (props: HomePopupProps & { readonly photo?: PunchPhoto }) => {
  const [isAtWork] = useState(isClockedIn(props.person));
  return <MissedPunch {...props} action={isAtWork ? "CLOCK_OUT" : "CLOCK_IN"} />;
};
