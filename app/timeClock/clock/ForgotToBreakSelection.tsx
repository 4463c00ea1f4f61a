import { useState } from "react";
import type { HomePopupProps } from "../home/usePopups";
import type { PunchPhoto } from "../records/punches";
import { isOnBreak } from "../rules/punchState";
import { MissedPunch } from "./MissedPunch";

/** Enters a forgotten end of a break, or a forgotten start. */
export const ForgotToBreakSelection = (props: HomePopupProps & { readonly photo?: PunchPhoto }) => {
  const [isResting] = useState(isOnBreak(props.person));
  return <MissedPunch {...props} action={isResting ? "BREAK_OUT" : "BREAK_IN"} />;
};
