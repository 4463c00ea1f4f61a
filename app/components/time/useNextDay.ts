import { useState } from "react";
import type { DateTime } from "../../core/time";

interface Props {
  readonly date: DateTime;
  /** What stood there at first. */
  readonly begun: DateTime;
  readonly startDate?: DateTime;
  readonly isPlanned: boolean;
}

/**
 * Whoever plans for a time that is over today means tomorrow, as long as nobody has chosen the day. Whoever then steps to the
 * next day means the same one.
 */
export const useNextDay = ({ date, begun, startDate, isPlanned }: Props) => {
  const [movedFrom, setMovedFrom] = useState<DateTime | null>(null);
  const isMoved = movedFrom !== null && date.isSame(movedFrom.add(1, "day"), "day");
  const before = isMoved ? movedFrom : date;

  /** Moves a time that somebody has entered over `date` to the day on which they mean it. */
  const moveToMeantDay = (entered: DateTime): DateTime => {
    const time = isMoved ? entered.subtract(1, "day") : entered;
    const isOver =
      isPlanned &&
      before.isSame(begun, "day") &&
      startDate?.isAfter(time, "minute") &&
      // Whoever takes a change back means what stood there, though its minute may have passed.
      !time.isSame(before, "minute");
    setMovedFrom(isOver ? before : null);
    return isOver ? time.add(1, "day") : time;
  };
  const stepDay = (step: 1 | -1): DateTime => {
    setMovedFrom(null);
    return isMoved && step > 0 ? date : date.add(step, "day");
  };
  return { moveToMeantDay, stepDay };
};
