interface Span {
  readonly startTimestamp?: number | null;
  readonly endTimestamp?: number | null;
}

/** The times of shifts or requests in the form for the server. */
export const getSeenTimes = (...spans: readonly (Span | null | undefined)[]): readonly number[] =>
  spans.flatMap((span) => [span?.startTimestamp, span?.endTimestamp]).filter((time) => time != null);
