/*
 * Cuts a text into lines and takes blocks off their front until none are left. Each reader looks
 * at the beginning of the remaining lines and either declines with undefined or returns its block
 * and the number of lines to move on by. Lines that no special reader takes become a paragraph.
 * Marks within a line are left to parseInlines, except in code, which stays as it is.
 */
import { parseInlines, type Span } from "./parseInlines";

// Reads the part of Markdown that documents of controls use: headings, paragraphs, lists, code, tables and lines
// between them.

export interface ListItem {
  /** A bullet, or a number with a point. */
  readonly marker: string;
  /** 0 for the outermost list. */
  readonly depth: number;
  readonly spans: readonly Span[];
}

type Row = readonly (readonly Span[])[];

export type Block =
  | { readonly type: "heading"; readonly level: number; readonly spans: readonly Span[] }
  | { readonly type: "paragraph"; readonly spans: readonly Span[] }
  | { readonly type: "list"; readonly items: readonly ListItem[] }
  | { readonly type: "code"; readonly text: string }
  | { readonly type: "table"; readonly header: Row; readonly rows: readonly Row[] }
  | { readonly type: "line" };

/** Reads one kind of block from the beginning of the remaining lines. */
type Reader = (lines: readonly string[]) => { readonly block: Block; readonly length: number } | undefined;

/**
 * Counts the lines before the first one that doesn't belong. If all belong, findIndex gives -1 and
 * the count is the whole length.
 */
const countWhile = (lines: readonly string[], belongs: (line: string, index: number) => boolean): number => {
  const end = lines.findIndex((line, index) => !belongs(line, index));
  return end < 0 ? lines.length : end;
};

const isBlank = (line: string): boolean => line.trim() === "";

const readCode: Reader = ([first = "", ...rest]) => {
  if (!first.startsWith("```")) return undefined;
  const length = countWhile(rest, (line) => !line.startsWith("```"));
  // The 2 stands for the opening and closing fences. Without a closing one the length is one too
  // many, which slice in parseMarkdown tolerates.
  return { block: { type: "code", text: rest.slice(0, length).join("\n") }, length: length + 2 };
};

const readHeading: Reader = ([first = ""]) => {
  // The text is matched lazily, so closing signs fall away: "## Props ##" gives level 2 and
  // "Props". A sign without a space and text after it is no heading.
  const [, signs = "", text = ""] = /^(#{1,6}) +(.+?)[ #]*$/.exec(first) ?? [];
  return signs === ""
    ? undefined
    : { block: { type: "heading", level: signs.length, spans: parseInlines(text) }, length: 1 };
};

const readLine: Reader = ([first = ""]) =>
  /^([-*_])( *\1){2,} *$/.test(first) ? { block: { type: "line" }, length: 1 } : undefined;

/**
 * One pipe at either edge is dropped before the split, or there would be empty cells at both ends.
 * An escaped pipe doesn't split, and parseInlines then removes its backslash.
 */
const readCells = (line: string): Row =>
  line
    .trim()
    .replace(/^\|/, "")
    .replace(/(?<!\\)\|$/, "")
    .split(/(?<!\\)\|/)
    .map((cell) => parseInlines(cell.trim()));

const readTable: Reader = ([first = "", second = "", ...rest]) => {
  // A pipe alone could be plain text, so the second line must also consist of dashes, colons,
  // pipes and spaces, with at least one dash.
  if (!first.includes("|") || !/^[ |:-]*-[ |:-]*$/.test(second)) return undefined;
  const length = countWhile(rest, (line) => line.includes("|"));
  const rows = rest.slice(0, length).map(readCells);
  return { block: { type: "table", header: readCells(first), rows }, length: length + 2 };
};

const ITEM = /^( *)([-*+]|\d+[.)]) +(.*)$/;

const readList: Reader = (lines) => {
  if (!ITEM.test(lines[0] ?? "")) return undefined;
  // Indented lines without a marker belong to the item above. A blank line ends the list.
  const length = countWhile(lines, (line) => ITEM.test(line) || /^ +\S/.test(line));
  const items: { marker: string; indent: number; text: string }[] = [];
  for (const line of lines.slice(0, length)) {
    const [, indent = "", sign = "", text = ""] = ITEM.exec(line) ?? [];
    const last = items.at(-1);
    if (sign !== "") items.push({ marker: /\d/.test(sign) ? sign : "•", indent: indent.length, text });
    // The last item goes on in this line.
    else if (last) last.text += ` ${line.trim()}`;
  }
  // Depth is the rank of an indent among those in this list, not its width: indents of 0, 2 and 6
  // give the depths 0, 1 and 2.
  const indents = [...new Set(items.map(({ indent }) => indent))].toSorted((one, other) => one - other);
  return {
    block: {
      type: "list",
      items: items.map(({ marker, indent, text }) => ({
        marker,
        depth: indents.indexOf(indent),
        spans: parseInlines(text),
      })),
    },
    length,
  };
};

/**
 * The order matters: "* * *" also looks like a list item, so readLine has to come before readList.
 */
const SPECIAL = [readCode, readHeading, readLine, readTable, readList];

const readSpecial: Reader = (lines) => {
  for (const read of SPECIAL) {
    const found = read(lines);
    if (found) return found;
  }
  return undefined;
};

const readParagraph = (lines: readonly string[]) => {
  // The first line is accepted without asking the readers again, as they have just declined it.
  // Later lines are tested together with those after them, because a table shows only by its
  // second line.
  const length = countWhile(
    lines,
    (line, index) => !isBlank(line) && (index === 0 || !readSpecial(lines.slice(index))),
  );
  const text = lines
    .slice(0, length)
    .map((line) => line.trim())
    .join(" ");
  return { block: { type: "paragraph", spans: parseInlines(text) } as const, length };
};

export const parseMarkdown = (text: string): readonly Block[] => {
  const blocks: Block[] = [];
  let lines: readonly string[] = text.split(/\r?\n/);
  while (lines.length > 0) {
    const blank = countWhile(lines, isBlank);
    lines = lines.slice(blank);
    if (lines.length === 0) break;
    const { block, length } = readSpecial(lines) ?? readParagraph(lines);
    blocks.push(block);
    // Each block is at least one line long, so the remaining lines shrink on every round.
    lines = lines.slice(length);
  }
  return blocks;
};
