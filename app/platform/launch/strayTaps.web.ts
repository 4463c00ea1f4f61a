import { AT_ONCE, isSecondTap, type Tap } from "../taps";

/** What people press. The icon inside may be another one after each tap. */
export const CONTROL = "button, a, input, textarea, [tabindex]";

const nameOf = (control: Element): string | null => control.ariaLabel ?? control.textContent;

const NEXT_NUMBER = "[data-next-number]";
const padOf = (control: Element): Element | null => control.closest("[data-number-pad]");
const isDigit = ({ textContent }: Element): boolean => /^\d$/.test(textContent);

/** Whether both are the same key of a number pad, which was drawn anew between them. */
export const isSameKey = (key: Element, other: Element): boolean =>
  [key, other].every(padOf) &&
  (nameOf(key) === nameOf(other) || [key, other].every((control) => control.matches(NEXT_NUMBER)));

/**
 * Whether somebody types on where the pad has closed by itself, as after a temperature that calls for an action. Their fingers
 * would open other items, and write into them.
 */
const hasLostPad = (key: Element, touched: Element | null): boolean =>
  !key.isConnected &&
  !!padOf(key)?.querySelector(NEXT_NUMBER) &&
  (isDigit(key) || key.matches(NEXT_NUMBER)) &&
  !(touched && padOf(touched));

/**
 * Wet hands tap twice, or go on tapping. When the first tap has brought another screen, the next ones must not answer a question
 * that nobody has read yet, so each of them begins the pause anew. What comes with the same name, such as "Next" for each
 * food, is known already. A browser counts such taps too, but not on Android. Where React would draw one button as another, a
 * `key` tells them apart.
 */
export const dropStrayTaps = (): void => {
  let last: (Tap & { readonly control: Element }) | undefined;
  const check = (event: MouseEvent) => {
    const control = event.target instanceof Element ? event.target.closest(CONTROL) : null;
    // Keys and screen readers press without a place.
    if (event.detail === 0) return;
    const isLost =
      last !== undefined && event.timeStamp - last.at < AT_ONCE && hasLostPad(last.control, control);
    if (!control) {
      if (last && isLost) last = { ...last, at: event.timeStamp };
      return;
    }
    const tap = { x: event.clientX, y: event.clientY, at: event.timeStamp, control };
    // Of two small keys side by side, both can be meant.
    const isThere = () =>
      last?.control.contains(control) ||
      last?.control.contains(document.elementFromPoint(last.x, last.y)) ||
      // Whoever types "22" may get the pad for it in the middle.
      (last && isSameKey(last.control, control) && isDigit(control));
    if (last && (isLost || (isSecondTap(last, tap) && !isThere()))) {
      event.preventDefault();
      event.stopPropagation();
      if (nameOf(control) !== nameOf(last.control)) last = { ...last, at: tap.at };
    } else last = tap;
  };
  document.addEventListener("click", check, { capture: true });
};
