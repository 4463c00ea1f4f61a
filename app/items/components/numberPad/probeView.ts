import type { RuledItem } from "../../../listEngine/items";
import type { MeasuredItem } from "../../../listEngine/measurement";

// What the lists ask of the view in which a probe measures. This version measures with no probe yet.

/** Where the view goes after a value was recorded. */
export const NAVIGATION_TYPES = { NEXT: "NEXT", BACK: "BACK" } as const;
export type NavigationType = keyof typeof NAVIGATION_TYPES;

type ProbeItem = MeasuredItem & RuledItem;

/** The item after the one that is measured. */
export const nextItemSelector = (_state: unknown): ProbeItem | null => null;

/** Seconds for which a recorded value stays in view. */
export const selectNotificationDisplayTime = (_state: unknown): number => 3;
