/*
 * Shows in one line how a request changes somebody's hours, with a color that follows the sign of
 * the time balance.
 */
import { Text, useAppTheme } from "../../../components";
import type { RequestType } from "../../enums";
import {
  type ExchangedShifts,
  getRequestSubtitle,
  getTimeBalance,
  shouldHaveEndTimeEstimated,
  shouldShowSubtitle,
} from "./timeBalance";

interface Props extends ExchangedShifts {
  readonly requestType: RequestType;
}

/** Tells somebody how a request changes their hours, as soon as all of its shifts are known. */
export const RequestSubtitle = ({ requestType, ...shifts }: Props) => {
  const { colors } = useAppTheme();
  // Stands after useAppTheme, because hooks have to run in each render, also when nothing is
  // drawn.
  if (!shouldShowSubtitle(requestType, shifts.yourShift, shifts.shiftToTradeOrPickUp)) return null;
  const timeBalance = getTimeBalance(shifts);
  // A balance of 2 takes the primary color, -2 the error color and 0 the muted one.
  const color = timeBalance > 0 ? colors.primary : timeBalance < 0 ? colors.error : colors.textMuted;
  return (
    <Text variant="h6" style={{ color }}>
      {getRequestSubtitle({ timeBalance, endTimeEstimated: shouldHaveEndTimeEstimated(shifts) })}
    </Text>
  );
};
