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
  /** The exception in force that the new one replaces. A request of its own ends the old one. */
  readonly replacedId?: string;
}
