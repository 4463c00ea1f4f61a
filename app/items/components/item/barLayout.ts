/**
 * The line below an item, which names who it is for or who completed it. Always in the same place, and less prominent
 * than the answer above it.
 */
export const barLayout = {
  flex: 1,
  minWidth: 0,
  minHeight: 20,
  flexDirection: "row",
  alignItems: "center",
  gap: 8,
} as const;
