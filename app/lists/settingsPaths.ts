export const LISTS_PATH = "/settings/list";
/** The schedules of one template have its id behind this path. */
export const LISTS_TEMPLATES_PATH = `${LISTS_PATH}/templates`;
export const LISTS_ALERTS_PATH = `${LISTS_PATH}/alerts`;
export const LISTS_DISPLAY_OPTIONS_PATH = `${LISTS_PATH}/display`;
