/*
 * Derives the texts of items that show a time: a date or time that lies a duration ahead, the
 * duration itself, or a day that was chosen. A duration is looked up in the label by the tag of
 * the template's item and then read as seconds; if that gives none, the result has no value at
 * all. Capitalization is applied last, to the finished text.
 */
import { capitalize } from "../../core/text/text";
import { type DateTime, fromSeconds, now } from "../../core/time";
import type { ItemSettings } from "../document/template";
import { formatLabelDate, inLabelLanguage } from "../fonts/inLabelLanguage";
import type { Deriver } from "./Deriver";
import { addSeconds, formatDuration, readSeconds } from "./durations";

const Capitalization = { FirstLetterCapitalized: 0, FirstLetterLowerCase: 1, AllCaps: 2 } as const;

const LETTERS: Readonly<Record<number, (text: string) => string>> = {
  [Capitalization.FirstLetterCapitalized]: capitalize,
  [Capitalization.FirstLetterLowerCase]: (text) => text.charAt(0).toLowerCase() + text.slice(1),
  [Capitalization.AllCaps]: (text) => text.toUpperCase(),
};

/**
 * A missing setting is turned into NaN, which is no key of the table, so the text stays as it is.
 * Without this, null would become 0 and pick the first entry.
 */
const write = (text: string, { capitalization }: ItemSettings): string =>
  LETTERS[Number(capitalization ?? Number.NaN)]?.(text) ?? text;

/**
 * Names of days and months are in the application's language, but day and month keep their places: who prints a label must not
 * change what its date means.
 */
const DATE = "M/DD/YY";
const TIME = "hh:mm A";

function format(time: DateTime, settings: ItemSettings, usualPattern: string): string {
  const pattern = typeof settings.format === "string" && settings.format ? settings.format : usualPattern;
  return write(formatLabelDate(time, pattern), settings);
}

/** The label's duration for the tag that the template names. */
const findDuration = (...[, id, { template, label }]: Parameters<Deriver>) =>
  label.templateVars?.fields?.duration?.[String(template[id]?.tag)];

const deriveTimeAhead =
  (pattern: string): Deriver =>
  (...given) => {
    const [, id, { template, time = now() }] = given;
    const seconds = readSeconds(findDuration(...given));
    // Only undefined means that there is no duration: zero seconds still give a text, that of the
    // starting time itself.
    return seconds === undefined
      ? {}
      : { value: format(addSeconds(time, seconds), template[id] ?? {}, pattern) };
  };

export const deriveRenderedDateValue = deriveTimeAhead(DATE);
export const deriveTimeValue = deriveTimeAhead(TIME);

export const deriveRenderedDurationValue: Deriver = (...given) => {
  const [, id, { template }] = given;
  const duration = findDuration(...given);
  const seconds = readSeconds(duration);
  return seconds === undefined
    ? {}
    : {
        value: write(
          inLabelLanguage(() => formatDuration(seconds, duration?.interval)),
          template[id] ?? {},
        ),
      };
};

/** The day that was chosen, in unix seconds. */
export const deriveRenderedDurationDateValue: Deriver = (_document, id, { template }) => {
  const settings = template[id] ?? {};
  const chosen = Number(settings.input);
  // A missing input becomes NaN and an empty one 0. Neither is above 0, so the item stays empty
  // instead of showing a day in 1970.
  return chosen > 0 ? { value: format(fromSeconds(chosen), settings, DATE) } : {};
};
