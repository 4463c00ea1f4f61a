import { light } from "./theme/palette";

/** What bars and their buttons are laid out by. */
export const APP_BAR_HEIGHT = 56;
export const PADDING_SIDES = 16;
export const ICON_BUTTON_SPACING = 22;
export const ICON_BUTTON_SIZE = 26;
export const CTA_BUTTON_HEIGHT = 40;
/** Beside a chevron. */
export const CHEVRON_SPACING = 16;
export const CHEVRON_SIZE = 24;
export const SEARCH_BAR_HEIGHT = 43;
export const SEARCH_BAR_COLOR = light.gray100;
export const SEARCH_CONTENT_COLOR = light.black4;
