/**
 * Splits text into spans that carry their marks. The first marked piece is looked up, the text
 * before it keeps the marks handed in, the inside is parsed again with its own mark added, and the
 * rest goes on with the outer marks.
 */
interface Marks {
  readonly isStrong?: boolean;
  readonly isEmphasis?: boolean;
  readonly isCode?: boolean;
  /** The address of a link. */
  readonly address?: string;
}

export interface Span extends Marks {
  readonly text: string;
}

/** Ignores signs inside words, since they belong to names such as those of constants. */
const MARKED = new RegExp(
  [
    String.raw`\\(?<escaped>[^\w\s])`,
    "`(?<code>[^`]+)`",
    String.raw`\[(?<label>[^\]]+)\]\((?<address>[^)\s]+)\)`,
    String.raw`(?<!\w)(?<two>\*\*|__)(?<strong>\S.*?)\k<two>(?!\w)`,
    String.raw`(?<!\w)(?<one>[*_])(?<emphasis>\S.*?)\k<one>(?!\w)`,
  ].join("|"),
);

export const parseInlines = (text: string, marks: Marks = {}): readonly Span[] => {
  if (text === "") return [];
  const found = MARKED.exec(text);
  if (!found) return [{ ...marks, text }];
  const { escaped, code, label, address, strong, emphasis } = found.groups ?? {};
  // An escaped sign or code is taken as typed and not parsed again, so asterisks within code stay
  // visible.
  const plain = escaped ?? code;
  const inner: Marks = {
    ...marks,
    ...(code !== undefined && { isCode: true }),
    ...(address !== undefined && { address }),
    ...(strong !== undefined && { isStrong: true }),
    ...(emphasis !== undefined && { isEmphasis: true }),
  };
  // Both recursive calls get a shorter text than this one, so the parsing ends.
  return [
    ...(found.index > 0 ? [{ ...marks, text: text.slice(0, found.index) }] : []),
    ...(plain === undefined
      ? parseInlines(label ?? strong ?? emphasis ?? "", inner)
      : [{ ...inner, text: plain }]),
    ...parseInlines(text.slice(found.index + found[0].length), marks),
  ];
};
