/** Both bounds belong to the range; a missing one leaves that side open. */
export const checkValueIsInRange = (value: number, min: number | null, max: number | null): boolean =>
  (min === null || value >= min) && (max === null || value <= max);
