import type { TextWord } from "./words";

// Devices lack `Intl.Segmenter`, which would know all this.

/** Chinese and Japanese have no spaces. Their commas and full stops are among them. */
const LETTER =
  /[\u3001-\u3007\u3041-\u30ff\u31f0-\u31ff\u3400-\u4dbf\u4e00-\u9fff\uf900-\ufaff\uff0c\uff66-\uff9f\u{20000}-\u{3ffff}]/u;
/** Opening brackets, and quotation marks that may be some. */
const NEVER_LAST = /[\p{Ps}\p{Pi}"']/u;
/** Closing marks, small kana, and what lengthens, repeats or changes the letter before it. */
const NEVER_FIRST =
  /[\p{Pe}\p{Pf}"'!,.:;?…‥！，．：；？、。・〜～｡､･ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶㇰ-ㇿｧ-ｯ゛゜\p{Lm}\p{M}]/u;

/** The pieces of a word between which a line may break. Most words are one. */
export function splitAtLetters(word: TextWord): readonly TextWord[] {
  if (!LETTER.test(word.word)) return [word];
  const pieces: string[] = [];
  let previous = "";
  for (const letter of word.word) {
    const isBeside = LETTER.test(previous) || LETTER.test(letter);
    const canBreak = previous !== "" && isBeside && !NEVER_LAST.test(previous) && !NEVER_FIRST.test(letter);
    if (canBreak || previous === "") pieces.push(letter);
    else pieces.push(`${pieces.pop()}${letter}`);
    previous = letter;
  }
  return pieces.map((piece, at) => ({ ...word, word: piece, isContinuation: at > 0 }));
}
