/** The width of the menu beside the areas, and of each of its square rows. */
export const SIDE_MENU_WIDTH = 88;
export const TOP_BAR_HEIGHT = 64;
