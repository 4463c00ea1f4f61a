/** Time at work or on a break, which may go on. In unix seconds. */
export interface Span {
  readonly id: string;
  readonly start: number;
  /**
   * Each device's own end, since devices may not have heard of each other. Empty while it lasts; none is before the
   * start.
   */
  readonly ends: readonly number[];
}

interface JoinedSpan {
  /** Id of the span that this one is part of: its own, or that of an earlier one. */
  readonly within: string;
  readonly end: number | null;
}

interface Event {
  readonly time: number;
  readonly span: Span;
  readonly isEnd: boolean;
}

/** At equal times, spans that began earlier end first, then others begin, and spans without length end last. */
const rankOf = ({ time, span, isEnd }: Event): number => (isEnd ? (span.start < time ? 0 : 2) : 1);

/**
 * Joins the spans that several devices recorded of one person without knowing of each other. A start while the person
 * is there already changes nothing: the first one counts. An end counts whichever device sent it, and of several in a
 * row the last one. After `longest` seconds an open span counts as forgotten, and tells nothing about the next day.
 */
export function joinSpans<Given extends Span>(
  spans: readonly Given[],
  longest: number,
): readonly (Given & JoinedSpan)[] {
  const events = spans
    .flatMap((span): Event[] => [
      { time: span.start, span, isEnd: false },
      ...span.ends.map((time) => ({ time, span, isEnd: true })),
    ])
    .toSorted((a, b) => a.time - b.time || rankOf(a) - rankOf(b) || (a.span.id < b.span.id ? -1 : 1));
  const ends = new Map<string, number | null>();
  const within = new Map<string, string>();
  let last: Span | undefined;
  for (const { time, span, isEnd } of events) {
    if (isEnd && last) ends.set(last.id, time);
    if (isEnd) continue;
    const isThere = last && ends.get(last.id) === null && time - last.start < longest;
    if (!isThere) {
      last = span;
      ends.set(span.id, null);
    }
    within.set(span.id, last?.id ?? span.id);
  }
  return spans.map((span) => ({
    ...span,
    within: within.get(span.id) ?? span.id,
    end: (ends.has(span.id) ? ends.get(span.id) : span.ends.at(-1)) ?? null,
  }));
}
