// What is wrong with the tables of translations, seen beside the texts that people read.
import { globSync, readFileSync } from "node:fs";
import { basename } from "node:path";

const LANGUAGES = "app/core/languages";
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
export const findTranslationFaults = (texts) => {
  // A plural also serves where its second form is shown alone.
  const byKey = new Map([
    ...texts.filter((text) => typeof text === "string").map((text) => [text, text]),
    ...texts.filter((text) => typeof text !== "string").map((text) => [text.other, text]),
  ]);
  const terms = Object.keys(read(`${LANGUAGES}/terms/en.json`));
  return globSync(`${LANGUAGES}/tables/*.json`).flatMap((file) => {
    const table = read(file);
    const language = basename(file, ".json");
    const known = read(`${LANGUAGES}/terms/${language}.json`);
    return [
      ...[...byKey].map(([key, text]) => [key, findFault(text, table[key])]),
      ...Object.keys(table).map((key) => [key, byKey.has(key) ? undefined : "is shown nowhere"]),
      ...terms.map((term) => [term, known[term] ? undefined : "is a term without a translation"]),
    ]
      .filter(([, fault]) => fault)
      .map(([key, fault]) => `${language}: ${JSON.stringify(key)} ${fault}`);
  });
};
