// What is wrong with the tables of translations, seen beside the texts that people read.
import { globSync, readFileSync, writeFileSync } from "node:fs";
import { basename } from "node:path";

const LANGUAGES = "app/core/languages";
const TABLES = `${LANGUAGES}/tables/*.json`;
const read = (file) => JSON.parse(readFileSync(file, "utf8"));

const find = (text, pattern) => (text.match(pattern) ?? []).sort().join(" ");
const getPlaceholders = (text) => find(text, /%h?\{\w+\}|\{\{\w+\}\}/g);
/** How many spans have one asterisk around them, and how many two. */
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
  // "1 file" and "a file" are as good as "%{count} file".
  const getOne = ({ one }) => String(one).replaceAll("%{count}", "");
  return compare(getOne(text), getOne(translation)) ?? compare(text.other, translation.other);
};

/** `texts` as they stand in the code: each a text, or its singular and plural. */
const getByKey = (texts) =>
  // A plural also serves where its second form is shown alone.
  new Map([
    ...texts.filter((text) => typeof text === "string").map((text) => [text, text]),
    ...texts.filter((text) => typeof text !== "string").map((text) => [text.other, text]),
  ]);

/** Each with the languages that have it. */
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
/** Whoever edits a table sees them. */
const escapeInvisible = (json) =>
  json.replace(/[\u00a0\u200e]/g, (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, "0")}`);

/** Gives new texts an empty place in each table, and takes out those that are shown nowhere. */
export const fillTables = (texts) => {
  const wanted = [...getByKey(texts)].sort(([one], [other]) => (one < other ? -1 : 1));
  for (const file of globSync(TABLES)) {
    const table = read(file);
    const filled = wanted.map(([key, text]) => [key, table[key] ?? getEmpty(text)]);
    writeFileSync(file, `${escapeInvisible(JSON.stringify(Object.fromEntries(filled), null, 2))}\n`);
  }
};
