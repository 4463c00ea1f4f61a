import type { Locale } from "./types";

export type * from "./types";

export const locale: Locale = {
  languages: () => (navigator.languages.length > 0 ? navigator.languages : ["en-US"]),
  timeZone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
  setShownLanguage: (code) => void (document.documentElement.lang = code),
};
