/** Only a browser has a document, and a focus that moves by keyboard. */
const page = typeof document === "undefined" ? null : document;

/**
 * Gives the function that puts the focus back to where it is now. When that is gone by then, such as the item of a menu
 * that opened a dialog, what stood there before says where to.
 */
export const rememberFocus = (before?: () => void): (() => void) => {
  const focused = page?.activeElement;
  return () => {
    if (focused instanceof HTMLElement && focused.isConnected) focused.focus({ preventScroll: true });
    else before?.();
  };
};

/** Brings the focus into an element, unless something inside has taken it already. */
export const focusInside = (element: { focus(): void } | null): void => {
  const focused = page?.activeElement ?? null;
  if (page && element instanceof Node && element.contains(focused)) return;
  element?.focus();
};

/** From one item of a menu to the next, and round at its ends. */
export const moveFocus = (menu: object | null, step: 1 | -1): void => {
  if (!(page && menu instanceof HTMLElement)) return;
  const items = [...menu.querySelectorAll<HTMLElement>('[role="menuitem"]:not([aria-disabled="true"])')];
  const present = items.findIndex((item) => item === page.activeElement);
  const first = step > 0 ? 0 : -1;
  items.at(present < 0 ? first : (present + step) % items.length)?.focus();
};
