import { DAYS_OF_THE_WEEK, getWeekDayByIndex } from "../../core/time/calendar";

/** A weekday of the forecast, whose services write in English. Holidays keep the name that the service has for them. */
export const describeDay = (dow: string): string =>
  getWeekDayByIndex(DAYS_OF_THE_WEEK.findIndex((day) => day === dow.toUpperCase())) ?? dow;
