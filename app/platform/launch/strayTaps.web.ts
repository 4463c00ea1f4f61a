import { isNumberKey, isSecondTap, noteTap, type Tap } from "../taps";

/** What people press. The icon inside may be another one after each tap. */
export const CONTROL = "button, a, input, textarea, [tabindex]";

export const isTypedFast = (target: EventTarget | null): boolean =>
  target instanceof Element && target.closest("[data-typed-fast]") !== null;

const nameOf = (control: Element): string | null => control.ariaLabel ?? control.textContent;

/**
 * Wet hands tap twice, or go on tapping. When the first tap has brought another screen, the next ones must not answer a question
 * that nobody has read yet, so each of them begins the pause anew. A number pad asks none. What comes with the same name, such
 * as "Next" for each food, is known already. A browser counts such taps too, but not on Android. Where React would draw one
 * button as another, a `key` tells them apart.
 */
export const dropStrayTaps = (): void => {
  let last: (Tap & { readonly control: Element }) | undefined;
  const check = (event: MouseEvent) => {
    const control = event.target instanceof Element ? event.target.closest(CONTROL) : null;
    // Keys and screen readers press without a place.
    if (event.detail === 0) return;
    const isTypedOn = noteTap(event.timeStamp);
    if (isTypedOn) {
      event.preventDefault();
      event.stopPropagation();
      return;
    }
    if (!control) return;
    const tap = {
      x: event.clientX,
      y: event.clientY,
      at: event.timeStamp,
      control,
      isNumberKey: isTypedFast(control) && isNumberKey(control.textContent),
    };
    // Of two small keys side by side, both can be meant.
    const isThere = () =>
      last?.control.contains(control) || last?.control.contains(document.elementFromPoint(last.x, last.y));
    if (last && isSecondTap(last, tap) && !isThere()) {
      event.preventDefault();
      event.stopPropagation();
      if (!tap.isNumberKey && nameOf(control) !== nameOf(last.control)) last = { ...last, at: tap.at };
    } else last = tap;
  };
  document.addEventListener("click", check, { capture: true });
};
