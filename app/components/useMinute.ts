import { useCurrent } from "../../components/useCurrent";
import { now } from "../../core/time";

/**
 * The day and minute, such as "2026-03-11 09:30". Labels get the time at which they are printed, so what shows them
 * follows the clock.
 */
export const useMinute = (): string => useCurrent(() => now().format("YYYY-MM-DD HH:mm"), 10_000);
