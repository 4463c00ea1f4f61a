// Finds faults in the tables of translations by comparing them with the texts in the code.
import { globSync, readFileSync, writeFileSync } from "node:fs";
import { basename } from "node:path";

const LANGUAGES = "app/core/languages";
const TABLES = `${LANGUAGES}/tables/*.json`;
const read = (file) => JSON.parse(readFileSync(file, "utf8"));

const find = (text, pattern) => (text.match(pattern) ?? []).sort().join(" ");
const getPlaceholders = (text) => find(text, /%h?\{\w+\}|\{\{\w+\}\}/g);
/** The number of *emphasised* and **strongly emphasised** parts, which a translation has to keep. */
const getSpans = (text) => find(text.replace(/(\*{1,2})(.+?)\1/gs, "$1_"), /\*{1,2}(?=_)/g);

const compare = (text, translation) => {
  if (typeof translation !== "string" || !translation.trim()) return "is empty";
  if (getPlaceholders(text) !== getPlaceholders(translation)) return "has other placeholders";
  return getSpans(text) === getSpans(translation) ? undefined : "has other asterisks";
};

const findFault = (text, translation) => {
  if (translation === undefined) return "is not translated";
  if (typeof text === "string") return compare(text, translation);
  if (typeof translation === "string") return "lacks the singular";
  // The singular may leave the number out: "a file" is as good as "%{count} file".
  const getOne = ({ one }) => String(one).replaceAll("%{count}", "");
  return compare(getOne(text), getOne(translation)) ?? compare(text.other, translation.other);
};

/** The texts by their key in the tables. `texts` holds plain texts and those with a singular and a plural. */
const getByKey = (texts) =>
  // A text with a plural is stored under its plural form, and also serves where that form is shown alone.
  new Map([
    ...texts.filter((text) => typeof text === "string").map((text) => [text, text]),
    ...texts.filter((text) => typeof text !== "string").map((text) => [text.other, text]),
  ]);

/** Gives each fault once, with all languages that have it. */
export const findTranslationFaults = (texts) => {
  const byKey = getByKey(texts);
  const terms = Object.keys(read(`${LANGUAGES}/terms/en.json`));
  const languages = new Map();
  for (const file of globSync(TABLES).sort()) {
    const table = read(file);
    const language = basename(file, ".json");
    const known = read(`${LANGUAGES}/terms/${language}.json`);
    const checked = [
      ...[...byKey].map(([key, text]) => [key, findFault(text, table[key])]),
      ...Object.keys(table).map((key) => [key, byKey.has(key) ? undefined : "is shown nowhere"]),
      ...terms.map((term) => [term, known[term] ? undefined : "is a term without a translation"]),
    ];
    for (const [key, fault] of checked) {
      const said = `${JSON.stringify(key)} ${fault}`;
      if (fault) languages.set(said, [...(languages.get(said) ?? []), language]);
    }
  }
  return [...languages].map(([said, having]) => `${said}: ${having.join(", ")}`);
};

const getEmpty = (text) => (typeof text === "string" ? "" : { one: "", other: "" });
/** Writes spaces and marks that can't be seen as codes, so that whoever edits a table notices them. */
const escapeInvisible = (json) =>
  json.replace(/[\u00a0\u200e\u200f]/g, (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, "0")}`);

/** Adds an empty place for each new text to all tables, and removes texts that the application no longer shows. */
export const fillTables = (texts) => {
  const wanted = [...getByKey(texts)].sort(([one], [other]) => (one < other ? -1 : 1));
  for (const file of globSync(TABLES)) {
    const table = read(file);
    const filled = wanted.map(([key, text]) => [key, table[key] ?? getEmpty(text)]);
    writeFileSync(file, `${escapeInvisible(JSON.stringify(Object.fromEntries(filled), null, 2))}\n`);
  }
};
