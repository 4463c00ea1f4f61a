import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";

/** Unix seconds; null means never. */
interface Times {
  readonly displayTimestamp: number;
  readonly deadlineTimestamp: number | null;
  readonly expireTimestamp?: number | null;
}

export const findFault = (
  { displayTimestamp, deadlineTimestamp: due, expireTimestamp: end = null }: Times,
  seenFrom: number,
): string | null => {
  if (end !== null && end <= seenFrom)
    return t("It would expire before anybody can do it. Let it expire later.");
  if (due === null) return null;
  if (due <= displayTimestamp) return t("It would be due before it is there. Let it be due later.");
  return end !== null && due > end ? t("It would expire before it is due. Let it expire later.") : null;
};

/**
 * Whether the times of a list are possible. If not, the person is told. `seenFrom` is when people see the list, which
 * for one that is shown already is now.
 */
export const checkTimes = (times: Times, seenFrom = times.displayTimestamp): boolean => {
  const fault = findFault(times, seenFrom);
  if (fault !== null) SnackbarManager.show(fault);
  return fault === null;
};
