/** Where and when somebody has tapped, in pixels and milliseconds. */
export interface Tap {
  readonly x: number;
  readonly y: number;
  /** When the finger was there. A busy device hears of it later. */
  readonly at: number;
}

/**
 * Milliseconds within which a second tap counts as an accident, as wet hands tap twice. Somebody who wants to undo a
 * tap first looks at what it did.
 */
export const AT_ONCE = 500;

const SAME_PLACE = 24;

/** Whether a tap belongs to the one before it. */
export const isSecondTap = (first: Tap, tap: Tap): boolean =>
  tap.at - first.at < AT_ONCE && Math.hypot(tap.x - first.x, tap.y - first.y) < SAME_PLACE;

/** Props of a number pad, by which a browser finds the same key again when the pad is drawn anew for the next number. */
export const NUMBER_PAD = { dataSet: { numberPad: true } } as object;
/** Props of the key that leads to the next number, whatever it is called at that moment. */
export const NEXT_NUMBER = { dataSet: { nextNumber: true } } as object;
