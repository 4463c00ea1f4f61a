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
 * is there already changes nothing: the first one counts. An end closes its own span and the latest one, whichever
 * device sent it. Of several in a row the last one counts, within `longest` seconds after the start. After that an open
 * span counts as forgotten, and tells nothing about the next day.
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
  const ends = new Map<Span, number | null>();
  const counted = new Map<Span, Span>();
  let last: Span | undefined;
  for (const { time, span, isEnd } of events) {
    const isRecent = last !== undefined && time - last.start < longest;
    const own = counted.get(span);
    if (isEnd) {
      for (const one of [own, last]) if (one && ends.get(one) === null) ends.set(one, time);
      if (last && own === last && isRecent) ends.set(last, time);
    } else {
      if (!last || !isRecent || ends.get(last) !== null) {
        last = span;
        ends.set(span, null);
      }
      counted.set(span, last);
    }
  }
  return spans.map((span) => ({
    ...span,
    within: counted.get(span)?.id ?? span.id,
    end: (ends.has(span) ? ends.get(span) : span.ends.at(-1)) ?? null,
  }));
}
