import { PROBE_SOUND_ALERTS } from "../../listEngine/items";
import type { ProbeItem } from "./Probe";

export const RANGE_TYPES = { ABOVE: "Above", BELOW: "Below" } as const;

/** A beep when a reading gets to this side of a limit, which is in the item's unit. */
export interface SoundAlert {
  readonly range: string;
  readonly temperature: number;
  readonly soundEffect: string;
}

const isAlert = (value: unknown): value is SoundAlert =>
  typeof value === "object" && value !== null && "temperature" in value && "range" in value;

/** Reads the alerts of an operation, which are a list or its JSON text. Anything else gives none. */
function readAlerts(variables: unknown): readonly SoundAlert[] {
  if (Array.isArray(variables)) return variables.filter(isAlert);
  if (typeof variables !== "string") return [];
  try {
    const parsed: unknown = JSON.parse(variables);
    return Array.isArray(parsed) ? parsed.filter(isAlert) : [];
  } catch {
    return [];
  }
}

/** The alert for a reading. Of several, the one with the nearest limit. */
export function getSoundAlert(item: ProbeItem, reading: number): SoundAlert | undefined {
  const actions = (item.itemTemplate?.rules ?? []).flatMap(
    (rule) => rule?.actions?.find((action) => action?.type === PROBE_SOUND_ALERTS) ?? [],
  );
  return readAlerts(actions.at(-1)?.variables)
    .filter(({ range, temperature }) =>
      range === RANGE_TYPES.ABOVE
        ? reading > temperature
        : range === RANGE_TYPES.BELOW && reading < temperature,
    )
    .toSorted((a, b) => Math.abs(a.temperature - reading) - Math.abs(b.temperature - reading))[0];
}
