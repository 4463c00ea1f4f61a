// The first path of each area. Areas link to each other by these, without importing each other's code.

export const DEVELOPER_ROOT = "/developer";
export const HOME_ROOT = "/home";
export const INFO_ROOT = "/info";
export const LABELS_ROOT = "/labels";
export const LISTS_ROOT = "/lists";
export const LOGBOOK_ROOT = "/logbook";
export const PEOPLE_ROOT = "/people";
export const REPORTS_ROOT = "/reports";
export const SCHEDULE_ROOT = "/schedule";
export const SENSORS_ROOT = "/sensors";
export const SETTINGS_ROOT = "/settings";
export const TOOLS_ROOT = "/tools";
export const TIME_TEMP_ROOT = "/timeTemperature";
export const WORK_ORDERS_ROOT = "/workOrders";
