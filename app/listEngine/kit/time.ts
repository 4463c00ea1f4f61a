import { type DateTime, fromSeconds } from "../../core/time";

export { nowInSeconds as now } from "../../core/time";

/** Whether two times lie in the same day, or another unit, of the device's own zone. Both in unix seconds. */
export const isSame = (time1: number, time2: number, unit: Parameters<DateTime["isSame"]>[1]): boolean =>
  fromSeconds(time1).isSame(fromSeconds(time2), unit);
