import { now } from "../core/time";
import { useCurrent } from "./useCurrent";

/** The day, such as "2026-03-11". Draws what depends on it again with each new one. */
export const useToday = (): string => useCurrent(() => now().format("YYYY-MM-DD"), 10_000);
