import { afterEach, expect, it } from "vitest";
import { MORNING } from "../../testing/clock";
import { formatNumericDay, fromSeconds, onLocalDay } from "../time";
import { getTranslationLanguage, t } from "../translator";
import { setAppLanguage } from "./appLanguage";
import { getLanguageText, getSupportedLanguage, SUPPORTED_LANGUAGES } from "./languages";
import { parallelTranslationsResolver, updateSettings } from "./parallelTranslations";

afterEach(() => setAppLanguage("en"));

it("finds the language that serves a tag best", () => {
  expect(["es-MX", "zh_Hans_CN", "EN-gb", "tlh", null, ""].map(getSupportedLanguage)).toEqual([
    "es",
    "zh-cn",
    "en",
    "en",
    "en",
    "en",
  ]);
});

it("takes English for a language that it does not know", () => {
  expect(["es", "zh-cn", "tlh", "constructor", "", null].map(getLanguageText)).toEqual([
    "Spanish",
    "Chinese Simplified",
    "English",
    "English",
    "English",
    "English",
  ]);
});

it("shows dates in the language chosen last, whichever was loaded first", async () => {
  await Promise.all([setAppLanguage("fr"), setAppLanguage("es")]);
  expect(getTranslationLanguage()).toBe("es");
  expect(fromSeconds(MORNING / 1000).format("MMMM")).toBe("marzo");
});

it.each([
  ["en", "Sun 8 Mar", "March 8, 2026", "3/08/26"],
  ["de", "So. 8 März", "8. März 2026", "08.03.2026"],
  ["fr", "dim. 8 mars", "8 mars 2026", "08/03/2026"],
  ["ja", "日 8 3月", "2026年3月8日", "2026/03/08"],
  ["ar", "أحد 8 مارس", "8 مارس 2026", "8/3/2026"],
])("writes dates as people do who read %s", async (code, short, long, numbers) => {
  await setAppLanguage(code);
  const day = fromSeconds(new Date(2026, 2, 8, 12).getTime() / 1000);
  const texts = [day.format("ddd D MMM"), day.format("LL"), formatNumericDay(day, "M/DD/YY")];
  expect(texts).toEqual([short, long, numbers]);
});

/** How the hours around midnight and noon are told apart where that isn't AM and PM. */
const HALVES: Readonly<Record<string, readonly string[]>> = {
  ar: ["ص", "ص", "ص", "م", "م", "م"],
  ja: ["午前", "午前", "午前", "午後", "午後", "午後"],
  ko: ["오전", "오전", "오전", "오후", "오후", "오후"],
  ru: ["ночи", "ночи", "утра", "дня", "дня", "дня"],
  "zh-cn": ["凌晨", "凌晨", "中午", "中午", "中午", "下午"],
};

it.each(Object.values(SUPPORTED_LANGUAGES))("tells noon from midnight in $code", async ({ code }) => {
  await setAppLanguage(code);
  const times = ["0:00", "0:30", "11:59", "12:00", "12:30", "13:00"];
  const texts = times.map((time) => onLocalDay(`2026-03-08 ${time}`).format("A"));
  expect(texts).toEqual(HALVES[code] ?? ["AM", "AM", "AM", "PM", "PM", "PM"]);
});

it("shows texts in each language that people can choose", async () => {
  for (const { code } of Object.values(SUPPORTED_LANGUAGES)) {
    await setAppLanguage(code);
    expect([code, t("Cancel") === "Cancel"]).toEqual([code, code === "en"]);
  }
});

const CONTENT = "Wash hands";
const french = { languageCode: "fr", localizedText: "Lavez les mains" };
const english = { languageCode: "en", localizedText: "Wash your hands" };

it.each([
  ["two translations", ["fr", "en"], [french], { primary: french.localizedText, secondary: CONTENT }],
  ["only the second", ["fr", "en"], [english], { primary: CONTENT, secondary: english.localizedText }],
  ["neither", ["es", "fr"], [], { primary: CONTENT }],
  ["only the own text", ["es", "en"], [], { primary: CONTENT, secondary: CONTENT }],
  ["an empty one", ["fr", "es"], [{ ...french, localizedText: "" }], { primary: CONTENT }],
])("content in two languages with %s", (_name, currentLanguages, localizations, expected) => {
  updateSettings({ parallelTranslationsEnabled: true, companyLanguage: "en", currentLanguages });
  expect(parallelTranslationsResolver({ defaultContent: CONTENT, localizations })).toEqual(expected);
  updateSettings({ parallelTranslationsEnabled: false, companyLanguage: "en" });
  expect(parallelTranslationsResolver({ defaultContent: CONTENT, localizations })).toEqual({
    primary: expected.primary,
  });
});
