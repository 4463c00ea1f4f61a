import { layoutMetrics } from "../../components/theme";

/** The width of the menu beside the areas, and of each of its square rows. */
export const SIDE_MENU_WIDTH = layoutMetrics.sideMenuWidth;
export const TOP_BAR_HEIGHT = layoutMetrics.topInfoBarHeight;
