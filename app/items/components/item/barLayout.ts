/**
 * The line below an item says whom it is for, and once it is done who did it. It stays where it is, and quieter than the
 * answer above it.
 */
export const barLayout = {
  flex: 1,
  minWidth: 0,
  minHeight: 20,
  flexDirection: "row",
  alignItems: "center",
  gap: 8,
} as const;
