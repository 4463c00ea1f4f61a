/** A location where a person can be scheduled. `id` is a global id. */
export interface SchedulingLocation {
  readonly id: string;
  readonly name?: string | null;
}

/** Colours for locations in their order. Past the last one they begin anew. */
const LOCATION_BADGE_COLORS = [
  { color: "pink", type: "primary" },
  { color: "teal", type: "primary" },
  { color: "purple", type: "primary" },
  { color: "violet", type: "primary" },
  { color: "purple", type: "secondary" },
  { color: "violet", type: "secondary" },
  { color: "gold", type: "secondary" },
  { color: "orange", type: "primary" },
  { color: "yellow", type: "primary" },
  { color: "green", type: "secondary" },
  { color: "red", type: "primary" },
  { color: "brown", type: "primary" },
  { color: "coral", type: "primary" },
  { color: "green", type: "primary" },
  { color: "blue", type: "secondary" },
  { color: "blue", type: "primary" },
  { color: "gold", type: "primary" },
  { color: "black", type: "primary" },
  { color: "gray", type: "primary" },
  { color: "teal", type: "secondary" },
  { color: "yellow", type: "secondary" },
  { color: "orange", type: "secondary" },
  { color: "red", type: "secondary" },
  { color: "pink", type: "secondary" },
  { color: "brown", type: "secondary" },
  { color: "coral", type: "secondary" },
] as const;

export type LocationBadge = (typeof LOCATION_BADGE_COLORS)[number] & { readonly label: string };

/**
 * Sorted by id, so that each location keeps its colour. The device's own comes last where the server did not name it.
 */
export const listSchedulingLocations = (
  named: readonly SchedulingLocation[],
  current: SchedulingLocation | null,
): readonly SchedulingLocation[] => {
  const sorted = named.toSorted((one, other) => (one.id < other.id ? -1 : Number(one.id > other.id)));
  return current?.name && !named.some(({ id }) => id === current.id) ? [...sorted, current] : sorted;
};

export const getLocationBadge = (
  locations: readonly SchedulingLocation[],
  locationId: string | null | undefined,
): LocationBadge | undefined => {
  const position = locations.findIndex(({ id }) => id === locationId);
  const style = LOCATION_BADGE_COLORS[position % LOCATION_BADGE_COLORS.length];
  return style && { ...style, label: locations[position]?.name ?? "" };
};
