import { getCalendars, getLocales } from "expo-localization";
import type { Locale } from "./types";

export type * from "./types";

export const locale: Locale = {
  languages: () => getLocales().map(({ languageTag }) => languageTag),
  timeZone: () => getCalendars()[0].timeZone ?? "UTC",
  // Does nothing: on a device, the screen reader uses the language of the system.
  setShownLanguage: () => {},
};
