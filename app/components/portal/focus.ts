/** Only a browser has a document, and a focus that moves by keyboard. */
const page = typeof document === "undefined" ? null : document;

/** Gives the function that puts the focus back to where it is now. */
export const rememberFocus = (): (() => void) => {
  const focused = page?.activeElement;
  return () => {
    if (focused instanceof HTMLElement && focused.isConnected) focused.focus({ preventScroll: true });
  };
};

/** Brings the focus into an element, unless something inside has taken it already. */
export const focusInside = (element: { focus(): void } | null): void => {
  const focused = page?.activeElement ?? null;
  if (page && element instanceof Node && element.contains(focused)) return;
  element?.focus();
};
