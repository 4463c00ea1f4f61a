/** Something that has begun, and may have ended. Unix seconds. */
export interface Span {
  readonly id: string;
  readonly start: number;
  /** As several devices have it, which had not heard of each other. None while it lasts, and none before its start. */
  readonly ends: readonly number[];
}

interface JoinedSpan {
  /** The span that it is part of: its own, or an earlier one. */
  readonly within: string;
  readonly end: number | null;
}

/** Nobody stays for longer. What is still open then was forgotten, and tells nothing about the next day. */
export const LONGEST = 16 * 3600;

interface Event {
  readonly time: number;
  readonly span: Span;
  readonly isEnd: boolean;
}

/** At one time, what has begun before ends first. */
const rankOf = ({ time, span, isEnd }: Event): number => (isEnd ? (span.start < time ? 0 : 2) : 1);

/**
 * Several devices may say of one person that they come, or go, without knowing of each other. Who comes twice is there once,
 * from the first time on. Who then goes has gone, wherever that was; of several times in a row the last one counts.
 */
export function joinSpans<Given extends Span>(spans: readonly Given[]): readonly (Given & JoinedSpan)[] {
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
    const isThere = last && ends.get(last.id) === null && time - last.start < LONGEST;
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
