/** The line below an item says whom it is for, and once it is done who did it. It stays where it is. */
export const barLayout = {
  flex: 1,
  minWidth: 0,
  minHeight: 32,
  flexDirection: "row",
  alignItems: "center",
  justifyContent: "center",
  gap: 8,
  paddingHorizontal: 16,
} as const;
