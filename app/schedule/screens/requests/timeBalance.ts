import { getHoursFromSeconds } from "../../../core/time/durations";
import { t } from "../../../core/translator";
import { formatHours } from "../../components/figures";
import { REQUEST_TYPE, type RequestType } from "../../enums";
import type { FormattedShift } from "../../model/records";

// How a request changes somebody's hours.

type Shift = Pick<FormattedShift, "startTimestamp" | "endTimestamp" | "endTimeEstimated"> | null | undefined;

export interface ExchangedShifts {
  readonly yourShift: Shift;
  readonly shiftToTradeOrPickUp: Shift;
}

const getSeconds = (shift: Shift): number => (shift ? shift.endTimestamp - shift.startTimestamp : 0);

/** Hours that the person works more than before. Negative where they work less. */
export const getTimeBalance = ({ yourShift, shiftToTradeOrPickUp }: ExchangedShifts): number =>
  getHoursFromSeconds(getSeconds(shiftToTradeOrPickUp) - getSeconds(yourShift));

export const shouldHaveEndTimeEstimated = ({ yourShift, shiftToTradeOrPickUp }: ExchangedShifts): boolean =>
  [yourShift, shiftToTradeOrPickUp].some((shift) => shift?.endTimeEstimated);

/** Whether all shifts are known that the balance needs: one half of a trade says nothing yet. */
export const shouldShowSubtitle = (type: RequestType, yourShift: Shift, coworkerShift: Shift): boolean =>
  (type === REQUEST_TYPE.PICKUP || !!yourShift) && (type === REQUEST_TYPE.DROP || !!coworkerShift);

interface Balance {
  readonly timeBalance: number;
  readonly endTimeEstimated: boolean;
}

export const getRequestSubtitle = ({ timeBalance, endTimeEstimated }: Balance): string => {
  if (timeBalance === 0) return t("You work as many hours as before");
  const exact = formatHours(Math.abs(timeBalance));
  const hours = endTimeEstimated ? t("about %{hours}", { hours: exact }) : exact;
  return timeBalance > 0 ? t("You work %{hours} more", { hours }) : t("You work %{hours} less", { hours });
};
