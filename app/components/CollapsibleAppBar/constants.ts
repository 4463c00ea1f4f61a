export const HEADER_HEIGHT = 127;
export const MIN_HEADER_HEIGHT = 56;
/** Added to the full height where there is a subtitle, and half of it to the collapsed one. */
export const SUBTITLE_HEIGHT = 20;
export const ICON_WRAPPER_SIZE = 64;
export const ICON_SIZE = 30;
