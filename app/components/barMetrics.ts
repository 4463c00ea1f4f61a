/** The measures of bars and their buttons. */
export const APP_BAR_HEIGHT = 56;
export const PADDING_SIDES = 16;
export const ICON_BUTTON_SPACING = 22;
export const ICON_BUTTON_SIZE = 26;
export const CHEVRON_SIZE = 24;
