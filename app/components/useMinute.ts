import { now } from "../core/time";
import { useCurrent } from "./useCurrent";

/** The day and minute, such as "2026-03-11 09:30". Draws what depends on the time again with each minute. */
export const useMinute = (): string => useCurrent(() => now().format("YYYY-MM-DD HH:mm"), 10_000);
