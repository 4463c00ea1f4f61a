import { clock } from "../clock";
import { CONTROL, isTypedFast } from "./strayTaps.web";

interface Place {
  readonly x: number;
  readonly y: number;
  readonly touched: Element;
}

interface Finger extends Place {
  readonly touch: Touch;
  /** When it came down. */
  readonly at: number;
  /** Around what is touched, which may be drawn anew before the finger lifts. */
  readonly control: Element;
  /** Set once it has tapped. */
  readonly liftedAt?: number;
}

/** A finger that moves by more pixels doesn't tap, as in browsers. Nor does one of several that stays for more milliseconds. */
const TREMBLE = 15;
const REST = 500;

/** What is pressed rather than what lies around it, which may have a `tabindex` to take the focus. */
const BUTTON = 'button, a, input, textarea, [tabindex="0"]';
/** In pixels. */
const NEAR = [5, 10];

/** Who touches the gap between two keys means one of them, and gets it from browsers, too. */
const findPlace = ({ target, clientX, clientY }: Touch): Place => {
  const touched = target as Element;
  const isBeside = !touched.closest(BUTTON);
  for (const way of isBeside ? NEAR : []) {
    for (const x of [clientX, clientX - way, clientX + way]) {
      for (const y of [clientY, clientY - way, clientY + way]) {
        const near = document.elementFromPoint(x, y);
        if (near?.closest(BUTTON)) return { x, y, touched: near };
      }
    }
  }
  return { x: clientX, y: clientY, touched };
};

const toFinger = (touch: Touch, at: number): Finger => {
  const place = findPlace(touch);
  const control = place.touched.closest(CONTROL) ?? place.touched;
  return { ...place, touch, at, control };
};

/** Browsers give the number of a finger that has lifted to the next one. */
const getNumbers = (touches: TouchList): readonly number[] =>
  Array.from(touches, ({ identifier }) => identifier);

const hasTapped = ({ liftedAt }: Finger): boolean => liftedAt !== undefined;

const hasMoved = ({ touch }: Finger, { clientX, clientY }: Touch): boolean =>
  Math.hypot(clientX - touch.clientX, clientY - touch.clientY) > TREMBLE;

/** Whether the control is still there, wherever it has moved, and no pop-up has come above it. */
const isInReach = ({ control, x, y }: Finger): boolean => {
  const { left, top, width, height } = control.getBoundingClientRect();
  const isAt = (...place: readonly [number, number]) => control.contains(document.elementFromPoint(...place));
  return !control.matches(":disabled") && (isAt(x, y) || isAt(left + width / 2, top + height / 2));
};

const takeFocus = ({ control, x, y }: Finger): void => {
  if (!(control instanceof HTMLElement && control.matches(CONTROL))) {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    return;
  }
  control.focus({ preventScroll: true });
  const isField = control instanceof HTMLInputElement || control instanceof HTMLTextAreaElement;
  // Some fields have no caret, such as boxes to tick.
  if (!isField || control.selectionEnd === null) return;
  const caret = document.caretPositionFromPoint?.(x, y);
  const place = caret?.offsetNode === control ? caret.offset : control.value.length;
  control.setSelectionRange(place, place);
};

/** Does what a browser does for a tap. */
const press = async (finger: Finger): Promise<void> => {
  if (!isInReach(finger)) return;
  const { touched, control, x, y, liftedAt } = finger;
  const target = touched.isConnected ? touched : control;
  const tap = { bubbles: true, cancelable: true, composed: true, detail: 1, clientX: x, clientY: y };
  // React Native for Web takes a press of the main button for one more finger, which would never lift.
  if (target.dispatchEvent(new MouseEvent("mousedown", { ...tap, button: 1 }))) takeFocus(finger);
  // Before the button is pressed, React draws what a field has saved as it lost the focus.
  await Promise.resolve();
  const click = new PointerEvent("click", { ...tap, pointerType: "touch" });
  // As in a browser's own, since quick taps are told from others by the time of the finger.
  Object.defineProperty(click, "timeStamp", { value: liftedAt, configurable: true });
  target.dispatchEvent(click);
};

/**
 * Browsers send no click for taps that overlap. Who types with both thumbs would lose digits, and while a thumb rests on the
 * edge of the screen, nothing could be pressed. So each of several fingers presses here, in the order in which they came down.
 * One that may still tap, or come to rest, holds up those after it. On keys that are typed fast, a finger that is alone presses
 * here, too.
 */
export const pressWithEachFinger = (): void => {
  /** The touch of a finger whose click is the browser's, as it is alone. */
  let alone: TouchEvent | undefined;
  let areSeveral = false;
  let pressHere = false;
  /** Those that may press, in their order. */
  let fingers: readonly Finger[] = [];
  let presses = Promise.resolve();

  const add = ({ changedTouches, timeStamp }: TouchEvent): void => {
    fingers = [...fingers, ...Array.from(changedTouches, (touch) => toFinger(touch, timeStamp))];
  };
  const find = ({ identifier }: Touch) =>
    fingers.find((finger) => finger.touch.identifier === identifier && !hasTapped(finger));

  const settle = (now: number): void => {
    const [first, ...others] = fingers;
    if (!first || !fingers.some(hasTapped)) return;
    const rests = first.at + REST;
    if (!hasTapped(first) && now < rests) {
      clock.setTimeout(() => settle(rests), rests - now);
      return;
    }
    fingers = others;
    if (hasTapped(first)) presses = presses.then(() => press(first));
    settle(now);
  };
  const follow = ({ touches, timeStamp }: TouchEvent): void => {
    for (const touch of fingers.length > 0 ? touches : []) {
      const finger = find(touch);
      if (!finger || !hasMoved(finger, touch)) continue;
      const hasRested = timeStamp - finger.at >= REST;
      // Neither finger of a pinch presses, though one may stay where it is.
      fingers = fingers.filter((other) => hasTapped(other) || (hasRested && other !== finger));
      settle(timeStamp);
    }
  };
  const end = (event: TouchEvent): void => {
    alone = undefined;
    if (!pressHere) return;
    const isRefused = event.defaultPrevented;
    // Keeps back the click of a browser that would send one.
    if (event.cancelable) event.preventDefault();
    for (const touch of event.changedTouches) {
      const finger = find(touch);
      if (!finger) continue;
      const hasStayed = areSeveral && event.timeStamp - finger.at >= REST;
      const isTap = event.type === "touchend" && !isRefused && !hasStayed && !hasMoved(finger, touch);
      const ended = isTap ? [{ ...finger, liftedAt: event.timeStamp }] : [];
      fingers = fingers.flatMap((other) => (other === finger ? ended : other));
    }
    settle(event.timeStamp);
  };
  /** What has left the page under a finger is the only one to hear that it lifts. */
  const endOutside = (event: Event): void => {
    if (event.target instanceof Element && !event.target.isConnected) end(event as TouchEvent);
  };
  /** The end of a touch isn't always heard, as of what has left the page. But each new touch names all that are there. */
  const forgetLifted = ({ touches, changedTouches, timeStamp }: TouchEvent): void => {
    const begun = getNumbers(changedTouches);
    const staying = getNumbers(touches).filter((number) => !begun.includes(number));
    fingers = fingers.filter((finger) => hasTapped(finger) || staying.includes(finger.touch.identifier));
    settle(timeStamp);
  };
  const begin = (event: TouchEvent): void => {
    areSeveral = event.touches.length > 1;
    pressHere = areSeveral || isTypedFast(event.target);
    if (pressHere && alone) add(alone);
    forgetLifted(event);
    alone = pressHere ? undefined : event;
    if (!pressHere) return;
    // One that scrolls already has nothing to do with those that come now.
    follow(event);
    add(event);
    for (const { target } of event.touches) target.addEventListener("touchend", endOutside);
  };
  addEventListener("touchstart", begin, { capture: true, passive: true });
  addEventListener("touchmove", follow, { passive: true });
  // Last of all, since a browser's click comes after all that follows the finger itself.
  addEventListener("touchend", end, { passive: false });
  addEventListener("touchcancel", end);
};
