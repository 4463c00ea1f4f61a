import { getTextLanguage, t } from "../../core/translator";

/** The first that fits is the one that matters most, as for the icons. */
const SKIES: readonly (readonly [RegExp, () => string])[] = [
  [/snow/i, () => t("Snow")],
  [/rain|shower|drizzle/i, () => t("Rain")],
  [/thunder/i, () => t("Thunderstorm")],
  [/fog|mist|haze/i, () => t("Fog")],
  [/partly/i, () => t("Partly cloudy")],
  [/cloud|overcast/i, () => t("Cloudy")],
  [/clear|fair/i, () => t("Clear sky")],
  [/sun/i, () => t("Sunny")],
];

/**
 * The services write in English, and what they have said stays when somebody else signs in. "Chance Showers, Partly Sunny"
 * is "Rain" in other languages. What they have no word for stays as it is.
 */
export const describeSky = (condition: string): string => {
  if (getTextLanguage() === "en") return condition;
  return SKIES.find(([words]) => words.test(condition))?.[1]() ?? condition;
};
