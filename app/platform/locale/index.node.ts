import type { Locale } from "./types";

export type * from "./types";

const standard = { languages: ["en-US"], timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone };
let settings: { readonly languages: readonly string[]; readonly timeZone: string } = standard;

export const locale: Locale = {
  languages: () => settings.languages,
  timeZone: () => settings.timeZone,
  setShownLanguage: () => {},
};

export const testLocale = {
  set(changes: Partial<typeof settings>): void {
    settings = { ...standard, ...changes };
  },
};
