import { fromSeconds } from "../../../core/time";

/** "Feb 3, 2024 at 1:05 PM". */
export const formatPostTime = (seconds: number): string =>
  fromSeconds(seconds).format("MMM D, YYYY [at] h:mm A");
