/**
 * What somebody has seen of that which they answer or change. Our own server refuses if it has changed since. It travels
 * beside the input, as others don't know it, and would refuse an input with it.
 */
export interface Seen {
  /** Starts and ends, or all that is said of hours that repeat. */
  readonly seenTimes?: readonly unknown[];
  readonly seenLocationIds?: readonly string[];
  /** When it was decided, or null while nobody has. Whoever knows of a decision may replace it. */
  readonly approvedTimestamp?: number | null;
  /** An exception in force whose place a new one takes. That one is ended separately. */
  readonly replacedId?: string;
}
