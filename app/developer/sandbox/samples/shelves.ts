/** A long list to choose from. */
export const SHELVES = Array.from({ length: 40 }, (_, index) => ({
  value: String(index),
  label: `Shelf ${index + 1}`,
  details: index % 3 === 0 ? "Cold" : undefined,
  isDisabled: index === 2,
  icon: "thermometer" as const,
  itemStyles: index === 3 ? { title: { fontWeight: "700" } } : undefined,
}));
