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

/** Milliseconds without a key, after which nobody is typing on. */
export const TYPING_PAUSE = 1000;

/** Whether this stands on a key that types a number. */
export const isNumberKey = (text: string): boolean => /^(\d|\.|\(-\))$/.test(text);

const SAME_PLACE = 24;

/** Whether a tap belongs to the one before it. */
export const isSecondTap = (first: Tap, tap: Tap): boolean =>
  tap.at - first.at < (tap.isNumberKey ? BEFORE_DIGIT : AT_ONCE) &&
  Math.hypot(tap.x - first.x, tap.y - first.y) < SAME_PLACE;

/** Milliseconds in which people have typed a number. Whoever still taps then wants what is there. */
const TIME_TO_TYPE = 2000;

let padGoneAt = Number.NEGATIVE_INFINITY;
let lastTapAt = 0;

/** Called where a tap for the next number closes the pad, as before a food that only a thermometer measures. */
export const notePadGone = (): void => void (padGoneAt = lastTapAt);

/**
 * To be called at each tap. Tells whether somebody types on where the pad has gone: they mean nothing of what has come there.
 */
export const noteTap = (at: number): boolean => {
  const isLost = at - padGoneAt < TIME_TO_TYPE && at - lastTapAt < TYPING_PAUSE;
  if (!isLost) padGoneAt = Number.NEGATIVE_INFINITY;
  lastTapAt = at;
  return isLost;
};

/**
 * Props around keys on which people type fast. They are pressed as soon as a finger lifts: while a page is busy, a browser's
 * click comes later than what other fingers press.
 */
export const TYPED_FAST = { dataSet: { typedFast: true } } as object;
