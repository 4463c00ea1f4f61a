import { splitMentions } from "../notes/mentions";

// A text with mentions has two forms. The stored one has "@[", the person's database id and "]"; the one in a field has
// names.

/** A piece of plain text, or the name of a mentioned person. */
interface Part {
  readonly text: string;
  /** Database id of the mentioned person. */
  readonly personId?: string;
}

/** A text after a change, with the new place of the caret. */
export interface Edited {
  readonly parts: readonly Part[];
  readonly caret: number;
}

interface Range {
  readonly start: number;
  readonly end: number;
}

// A typed or pasted text that looks like a stored mention must not become one, so an invisible character is put into
// it.
const LOOKS_SO = /@(?=\u200B*\[[\da-f]{32}\])/gi;
const KEPT_APART = /@\u200B(?=\u200B*\[[\da-f]{32}\])/gi;

export const textOf = (parts: readonly Part[]): string => parts.map(({ text }) => text).join("");

/** Turns a stored text into parts. `nameOf` gets a database id. */
export const readStored = (stored: string, nameOf: (id: string) => string): readonly Part[] =>
  splitMentions(stored)
    .map((text, at) =>
      at % 2 === 0 ? { text: text.replace(KEPT_APART, "@") } : { text: nameOf(text), personId: text },
    )
    .filter(({ text }) => text !== "");

export const toStored = (parts: readonly Part[]): string =>
  joinPlain(parts)
    .map(({ text, personId }) => (personId ? `@[${personId}]` : text.replace(LOOKS_SO, "@\u200B")))
    .join("");

const joinPlain = (parts: readonly Part[]): readonly Part[] => {
  const joined: Part[] = [];
  for (const part of parts) {
    const last = joined.at(-1);
    if (last && !last.personId && !part.personId) joined[joined.length - 1] = { text: last.text + part.text };
    else if (part.text !== "") joined.push(part);
  }
  return joined;
};

const placesOf = (parts: readonly Part[]): readonly (Part & Range)[] => {
  let end = 0;
  return parts.map((part) => {
    const start = end;
    end += part.text.length;
    return { ...part, start, end };
  });
};

/** The parts between two places. A name that is cut becomes plain text. */
const cut = (parts: readonly Part[], from: number, to: number): readonly Part[] =>
  placesOf(parts).flatMap(({ text, personId, start, end }) => {
    if (end <= from || start >= to) return [];
    return [
      start >= from && end <= to
        ? { text, personId }
        : { text: text.slice(Math.max(0, from - start), to - start) },
    ];
  });

const replace = (parts: readonly Part[], { start, end }: Range, added: readonly Part[]): Edited => ({
  parts: joinPlain([...cut(parts, 0, start), ...added, ...cut(parts, end, Infinity)]),
  caret: start + textOf(added).length,
});

/** The parts after a change of the field's text. Deleting a piece of a name deletes the whole mention. */
export const edit = (parts: readonly Part[], text: string): Edited => {
  const { start, end, added } = findChange(parts, text);
  if (added !== "") return replace(parts, { start, end }, [{ text: added }]);
  const touched = placesOf(parts).filter((part) => part.personId && part.start < end && start < part.end);
  const whole = {
    start: Math.min(start, ...touched.map((mention) => mention.start)),
    end: Math.max(end, ...touched.map((mention) => mention.end)),
  };
  return replace(parts, whole, []);
};

/**
 * Finds what has changed. There can be several answers: in "aa", either "a" may have been deleted. The one that cuts no
 * mention is preferred.
 */
const findChange = (parts: readonly Part[], text: string): Range & { readonly added: string } => {
  const before = textOf(parts);
  const shorter = Math.min(before.length, text.length);
  let start = 0;
  while (start < shorter && before[start] === text[start]) start += 1;
  let kept = 0;
  while (kept < shorter - start && before.at(-1 - kept) === text.at(-1 - kept)) kept += 1;
  const end = before.length - kept;
  const addedEnd = text.length - kept;

  const mentions = placesOf(parts).filter(({ personId }) => personId);
  const cutsNone = (by: number) =>
    mentions.every((name) => {
      const isOutside = name.end <= start - by || end - by <= name.start;
      return isOutside || (start - by <= name.start && name.end <= end - by);
    });
  const [longer, last] = end > start ? [before, end] : [text, addedEnd];
  const canMove = end === start || addedEnd === start;
  let by = 0;
  while (canMove && !cutsNone(by) && by < start && longer[start - by - 1] === longer[last - by - 1]) by += 1;
  if (!cutsNone(by)) by = 0;
  return { start: start - by, end: end - by, added: text.slice(start - by, addedEnd - by) };
};

interface Keyword extends Range {
  readonly text: string;
}

/** The letters between an "@" and the caret, by which people are looked for. Null within an e-mail address. */
export const findKeyword = (parts: readonly Part[], caret: number): Keyword | null => {
  const part = placesOf(parts).find(({ start, end }) => start < caret && caret <= end);
  if (!part || part.personId) return null;
  const [, text] =
    /(?:^|[^\p{L}\p{N}])@((?:[^\s@][^\n@]*)?)$/u.exec(part.text.slice(0, caret - part.start)) ?? [];
  return text === undefined ? null : { text, start: caret - text.length - 1, end: caret };
};

/** Replaces a keyword by a mention and a blank. */
export const mention = (parts: readonly Part[], keyword: Range, person: Required<Part>): Edited => {
  const isBlankThere = textOf(parts)[keyword.end] === " ";
  const range = { start: keyword.start, end: keyword.end + (isBlankThere ? 1 : 0) };
  return replace(parts, range, [person, { text: " " }]);
};

/** The ids of all mentioned people, to compare two texts by. */
export const mentionedIn = (parts: readonly Part[]): string =>
  parts.flatMap(({ personId }) => personId ?? []).join();
