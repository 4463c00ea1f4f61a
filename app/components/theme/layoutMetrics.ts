import { typography } from "./typography";

/** Points. Distances keep to a grid of 8, with halves of it inside controls. */
export const layoutMetrics = {
  margin: { mini: 4, sm: 8, med: 16, lg: 24, xlg: 32, xxlg: 48 },
  padding: { micro: 4, mini: 8, sm: 12, med: 16, md: 16, lg: 20, xlg: 24, xxlg: 32, breadCrumbLeft: 16 },
  borderRadius: { mini: 4, sm: 8, med: 12, lg: 16 },
  icon: { sm: 20, med: 24, lg: 32, xlg: 40 },
  /** The sizes of the type scale by their use. */
  font: {
    size: {
      caption: typography.caption.fontSize,
      menuItem: typography.caption.fontSize,
      content: typography.body2.fontSize,
      largeContent: typography.body1.fontSize,
      subHeader: typography.h6.fontSize,
      header: typography.h5.fontSize,
      topHeader: typography.h4.fontSize,
      giant: typography.h2.fontSize,
      enormous: typography.a1.fontSize,
    },
  },
  breakpoints: { smallTablet: 600 },
  /** Nothing that can be pressed is smaller; what a screen is there for has `mainTarget`. */
  touchTarget: 48,
  mainTarget: 56,
  inputHeight: 56,
  tableRowHeight: 56,
  /** The menu beside the areas, and each of its square rows. */
  sideMenuWidth: 88,
  /** The column beside a content pane, where both fit. */
  sideDrawerWidth: 380,
  sideDrawerRowHeight: 64,
  topInfoBarHeight: 64,
  subInfoBarHeight: 48,
  inOutBadgeWidth: 48,
  inOutBadgeHeight: 24,
} as const;
