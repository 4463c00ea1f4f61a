import type { DateTime } from "../../core/time";

const HALF_A_DAY = 12;

/**
 * The time that somebody means who types another hour, up to 12, into one. With 0 that is certain. Others are meant in the
 * same half of the day, unless that is over at `startDate` and the other half is not: at ten, "6" is six in the evening.
 */
export const setTypedHour = (date: DateTime, typed: number, startDate?: DateTime): DateTime => {
  const half = date.hour() < HALF_A_DAY ? 0 : HALF_A_DAY;
  const halves = typed === 0 ? [0] : [half, HALF_A_DAY - half];
  const times = halves.map((start) =>
    date
      .startOf("day")
      .hour(start + (typed % HALF_A_DAY))
      .minute(date.minute()),
  );
  const time = times.find((one) => !startDate?.isAfter(one.endOf("hour"))) ?? times[0] ?? date;
  // The minutes may still be typed.
  return startDate?.isSame(time, "hour") && startDate.isAfter(time) ? startDate : time;
};
