/** In seconds. Where a session may rest for so long, a device is used all day under one name. */
export const ALL_DAY = 8 * 3600;
