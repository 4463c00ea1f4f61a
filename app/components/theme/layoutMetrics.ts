/** Points. Distances keep to a grid of 8, with halves of it inside controls. */
export const layoutMetrics = {
  margin: { mini: 4, sm: 8, med: 16, lg: 24, xlg: 32, xxlg: 48 },
  padding: { micro: 4, mini: 8, sm: 12, med: 16, lg: 20, xlg: 24, xxlg: 32 },
  borderRadius: { mini: 4, sm: 8, med: 12, lg: 16 },
  icon: { sm: 20, med: 24, lg: 32, xlg: 40 },
  breakpoints: { smallTablet: 600 },
  /** Nothing that can be pressed is smaller; what a screen is there for has `mainTarget`. */
  touchTarget: 48,
  mainTarget: 56,
} as const;
