/**
 * Letters that Unicode doesn't take apart, and what people type who lack their key. Always one for one, as searches in the
 * database compare letter by letter.
 */
const LETTERS: Readonly<Record<string, string>> = {
  Đ: "D",
  đ: "d",
  Ð: "D",
  ð: "d",
  Ħ: "H",
  ħ: "h",
  ı: "i",
  Ł: "L",
  ł: "l",
  Ø: "O",
  ø: "o",
};
const ACCENTS = new RegExp(`[\\u0300-\\u036f${Object.keys(LETTERS).join("")}]`, "g");
const PLAIN = /^[ -~]*$/;

const removeAccents = (text: string): string =>
  text
    .normalize("NFD")
    .replaceAll(ACCENTS, (accent) => LETTERS[accent] ?? "")
    .normalize("NFC")
    .replaceAll("’", "'");

/** "Crème  Fraîche " is "Creme Fraiche". Most texts are plain, which saves them most of the work. */
export const simplifyText = (text: string): string =>
  (PLAIN.test(text) ? text : removeAccents(text)).replaceAll(/\s+/g, " ").trim();

/** As searches compare texts: "creme fraiche". */
export const foldText = (text: string): string => simplifyText(text).toLowerCase();

/** Whether a text has that of a search anywhere in it. */
export const matchesSearch = (text: string | null | undefined, search: string): boolean =>
  foldText(text ?? "").includes(foldText(search));

/** Whether a folded text has every word of a search, in any order. */
export const createWordSearch = (search: string): ((folded: string) => boolean) => {
  const words = foldText(search).split(" ");
  return (folded) => words.every((word) => folded.includes(word));
};

/** Those whose text has every word of a search, in any order. */
export const findByWords = <Item>(
  items: readonly Item[],
  getText: (item: Item) => string,
  search: string,
): readonly Item[] => {
  const matches = createWordSearch(search);
  return items.filter((item) => matches(foldText(getText(item))));
};
