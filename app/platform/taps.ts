/** Where and when somebody has tapped, in pixels and milliseconds. */
export interface Tap {
  readonly x: number;
  readonly y: number;
  /** When the finger was there. A busy device hears of it later. */
  readonly at: number;
  /** Whether it is on a key that types a number. */
  readonly isNumberKey: boolean;
}

/**
 * Milliseconds within which a second tap counts as an accident, as wet hands tap twice. Somebody who wants to undo a
 * tap first looks at what it did.
 */
export const AT_ONCE = 500;

/** The same on a number pad that the first tap has opened. People type at once, and see what a slower second tap has typed. */
const BEFORE_DIGIT = 250;

/** Whether this stands on a key that types a number. */
export const isNumberKey = (text: string): boolean => /^(\d|\.|\(-\))$/.test(text);

const SAME_PLACE = 24;

/** Whether a tap belongs to the one before it. */
export const isSecondTap = (first: Tap, tap: Tap): boolean =>
  tap.at - first.at < (tap.isNumberKey ? BEFORE_DIGIT : AT_ONCE) &&
  Math.hypot(tap.x - first.x, tap.y - first.y) < SAME_PLACE;

/**
 * Props around keys on which people type fast. They are pressed as soon as a finger lifts: while a page is busy, a browser's
 * click comes later than what other fingers press.
 */
export const TYPED_FAST = { dataSet: { typedFast: true } } as object;
