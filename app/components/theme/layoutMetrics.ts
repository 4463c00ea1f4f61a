import { TEXT_SCALE, typography } from "./typography";

/** Distances inside things and between them. */
const steps = { micro: 2, mini: 4, sm: 8, med: 16, md: 16, lg: 24, xlg: 32, xxlg: 48 } as const;

const responsiveMargins = steps;
const responsivePaddings = { ...steps, breadCrumbLeft: 16 } as const;
const responsiveRadii = { mini: 4, sm: 8, med: 12, lg: 16 } as const;
/** The sizes of the type scale by their use. */
const responsiveFonts = {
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
} as const;

const SIDE_MENU_WIDTH = 88 * TEXT_SCALE;

/** Rows on a wide screen: a text and the switch at its end stay within one look. */
export const ROWS_COLUMN = { width: "100%", maxWidth: 720, alignSelf: "center" } as const;

/** Points. */
export const layoutMetrics = {
  margin: responsiveMargins,
  padding: responsivePaddings,
  borderRadius: responsiveRadii,
  icon: { sm: 20, med: 24, lg: 32, xlg: 40 },
  font: responsiveFonts,
  /** Room for the menu, a column and a content as wide as a phone. Tablets lose it when everything is shown twice as large. */
  breakpoints: { smallTablet: SIDE_MENU_WIDTH + 600 },
  /** The least size of anything that can be pressed. A screen's main controls have `mainTarget`. */
  touchTarget: 48,
  mainTarget: 56,
  /** The menu beside the areas. */
  sideMenuWidth: SIDE_MENU_WIDTH,
  /** With room for an icon and two lines. */
  sideMenuRowHeight: 56 + 32 * TEXT_SCALE,
  /** Where the content beside the menu begins. */
  sideMenuWidthOffset: SIDE_MENU_WIDTH,
  /** The column beside a content pane, where both fit. */
  sideDrawerWidth: 380,
  sideDrawerRowHeight: 64,
  topInfoBarHeight: 64,
  subInfoBarHeight: 48,
  tableRowHeight: 48,
  inputHeight: 56,
  /** The mark that says whether somebody is clocked in. */
  inOutBadgeWidth: 80,
  inOutBadgeHeight: 24,
} as const;
