import type { Dayjs, PluginFunc } from "dayjs";

/** As in "3/8/2026, 4:30:00 AM", with whatever space. */
const AMERICAN = /^(\d+)\/(\d+)\/(\d+), (\d+):(\d+):(\d+)\s([AP])M$/;

const readAmerican = (text: string): Date | undefined => {
  const [, month = 0, day, year = 0, hour = 0, minute, second] = AMERICAN.exec(text)?.map(Number) ?? [];
  if (!year) return undefined;
  return new Date(year, month - 1, day, (hour % 12) + (text.endsWith("PM") ? 12 : 0), minute, second);
};

interface Given {
  readonly date: unknown;
}
interface Reader {
  readonly parse: (this: Dayjs, given: Given) => void;
}

/** The library goes from zone to zone by way of such a text, and leaves it to the engine to read it. That of devices can't. */
export const americanDates: PluginFunc = (_options, { prototype }) => {
  const { parse } = prototype as unknown as Reader;
  const reader: Reader = {
    parse(given) {
      const date = typeof given.date === "string" ? readAmerican(given.date) : undefined;
      parse.call(this, date ? { ...given, date } : given);
    },
  };
  Object.assign(prototype, reader);
};
