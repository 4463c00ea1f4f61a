import { useLayoutEffect, useRef } from "react";
import type { KeyDownEvent, ViewInstance } from "react-native";
import { clock, type TimerHandle } from "../platform/clock";

/** Only a browser has a document, and a focus that moves by keyboard. */
const page = typeof document === "undefined" ? null : document;

interface Focusable {
  focus(options?: { readonly preventScroll: boolean }): void;
}

/** Props of what can be pressed while a field keeps the focus, and with it the keyboard. */
export const KEEPS_FOCUS = { onMouseDown: (event: Event) => event.preventDefault() } as object;

/** Gives an element the focus without scrolling to it, since it may be higher than the screen. */
export const focusInPlace = (element: Focusable | null): void => element?.focus({ preventScroll: true });

/**
 * For a pad whose keys a keyboard has too: it hears that keyboard after a touch, when Enter means the whole entry and not
 * the touched key again.
 */
export const TAKES_FOCUS_OF_KEYS = {
  tabIndex: -1,
  onMouseDown(event: Event) {
    event.preventDefault();
    focusInPlace(event.currentTarget as HTMLElement);
  },
} as object;

let lastFocused: Element | null = null;
/** The elements around the one that had the focus last, from the inside out. */
let aroundLastFocused: readonly EventTarget[] = [];
// Runs in the capture phase, before React handles the event. React may draw waiting changes first, such as a title that
// would take the focus.
const noteFocus = (event: FocusEvent): void => {
  if (!(event.target instanceof Element)) return;
  lastFocused = event.target;
  aroundLastFocused = event.composedPath().slice(1);
};
page?.addEventListener("focusin", noteFocus, { capture: true });

/** Whether what had the focus has left the screen. Whoever cannot see would have to begin at the top of the page. */
const isFocusLost = (): boolean => lastFocused !== null && !lastFocused.checkVisibility();

const focusOn = (element: object | null): void => {
  if (!(page && element instanceof HTMLElement)) return;
  // Texts and groups can take it too, without becoming a stop of the Tab key.
  if (element.tabIndex < 0) element.tabIndex = -1;
  focusInPlace(element);
};

/** Gives the focus to what appears in the place of what had it. Pop-ups take it by themselves. */
export const takeLostFocus = (element: object | null): void => {
  if (!(page && element instanceof HTMLElement) || element.closest('[role="dialog"]')) return;
  if (isFocusLost()) focusOn(element);
};

/** Brings the focus to the screen's title, or to the pop-up above it, when nothing has come in the place of what had it. */
export const rescueFocus = (): void => {
  if (!(page && isFocusLost())) return;
  const titles = [...page.querySelectorAll("main h1")];
  const title = titles.find((heading) => heading.checkVisibility()) ?? null;
  const popups = [...page.querySelectorAll('[role="dialog"]')];
  focusOn(popups.findLast((popup) => popup.checkVisibility()) ?? title);
};

/** Gives the focus to an element that somebody has opened beside the control that they pressed. */
export const takeFocus = (element: object | null): void => {
  // Without an earlier focus nobody has pressed anything yet, so this wasn't opened by a person.
  if (lastFocused) focusOn(element);
};

/** Scrolls to what somebody has opened below its control, out of sight. The margin keeps it clear of floating buttons. */
export const reveal = (element: object | null): void => {
  if (!(page && element instanceof HTMLElement)) return;
  element.style.scrollMarginBottom = "120px";
  element.scrollIntoView({ block: "nearest" });
};

/** Gives false when the element is not on the page. */
export const focusById = (id: string): boolean => {
  const element = page?.getElementById(id) ?? null;
  focusOn(element);
  return element !== null;
};

const BUTTONS = 'button:not(:disabled, [tabindex="-1"])';

/** Brings the focus to the first button beside what is gone, so that the Tab key goes on from there. */
const passFocusOn = (): void => {
  if (!isFocusLost()) return;
  for (const place of aroundLastFocused) {
    if (!(place instanceof HTMLElement && place.checkVisibility())) continue;
    if (place.role === "dialog") return focusInPlace(place);
    if (place.matches("main, body")) return rescueFocus();
    const next = [...place.querySelectorAll<HTMLElement>(BUTTONS)].find((button) => button.checkVisibility());
    if (next) return focusInPlace(next);
  }
};

/** Milliseconds for what comes in its place to take the focus by itself. React holds back for 300 what had to be loaded. */
const TIME_TO_TAKE = 500;
let passing: TimerHandle;
page?.addEventListener("focusout", ({ relatedTarget }) => {
  clock.clearTimeout(passing);
  if (!relatedTarget) passing = clock.setTimeout(passFocusOn, TIME_TO_TAKE);
});

/**
 * Gives the function that puts the focus back to where it is now. When that is gone by then, such as the item of a menu that
 * opened a dialog, `before` puts it to where it was before that menu.
 */
export const rememberFocus = (before?: () => void): (() => void) => {
  // While the code of a pop-up is loaded, the screen is taken away, and the focus with it.
  const focused = isFocusLost() ? lastFocused : page?.activeElement;
  return () => {
    // Nothing had the focus, as when the button went out of use while its pop-up was loading.
    if (focused === page?.body) return rescueFocus();
    if (!(focused instanceof HTMLElement && focused.isConnected)) return before ? before() : rescueFocus();
    focusInPlace(focused);
    if (page?.activeElement === focused) return;
    // A button is out of use until what it opened the pop-up for has ended.
    const popup = focused.closest('[role="dialog"]');
    if (popup) focusOn(popup);
    else rescueFocus();
  };
};

/**
 * As the `ref` of a button. A browser takes the focus from one that goes out of use; once it can be pressed again it has
 * the focus back, unless somebody went on meanwhile.
 */
export const useKeptFocus = (isDisabled: boolean) => {
  const button = useRef<ViewInstance>(null);
  useLayoutEffect(() => {
    const isHere = lastFocused !== null && (button.current as unknown) === lastFocused;
    if (!isDisabled && isHere && page?.activeElement === page?.body) focusInPlace(button.current);
  }, [isDisabled]);
  return button;
};

/** What has the focus inside of an element, or null. */
export const findFocused = (element: Focusable | null): Focusable | null => {
  const focused = page?.activeElement;
  return focused instanceof HTMLElement && element instanceof Node && element.contains(focused)
    ? focused
    : null;
};

/** Brings the focus into an element, unless something inside has taken it already. */
export const focusInside = (element: Focusable | null): void => {
  if (!findFocused(element)) focusInPlace(element);
};

const CHOICES = ':is([role^="menuitem"], [role="radio"]):not([aria-disabled="true"])';

/** Moves the focus from one item of a menu or group to the next, and round at its ends. */
export const moveFocus = (menu: object | null, step: 1 | -1): void => {
  if (!(page && menu instanceof HTMLElement)) return;
  const items = [...menu.querySelectorAll<HTMLElement>(CHOICES)];
  const present = items.findIndex((item) => item === page.activeElement);
  const first = step > 0 ? 0 : -1;
  items.at(present < 0 ? first : (present + step) % items.length)?.focus();
};

const STEPS: Readonly<Record<string, 1 | -1>> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

/** As `onKeyDown` of a group of which one is chosen. The arrow keys only lead there, since each choice is an answer. */
export const moveAmongRadios = (event: KeyDownEvent): void => {
  const step = STEPS[event.nativeEvent.key];
  const focused = page?.activeElement;
  if (!step || focused?.role !== "radio") return;
  event.preventDefault();
  moveFocus(focused.closest('[role="radiogroup"]'), step);
};
