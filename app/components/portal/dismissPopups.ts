/** Gives whether the pop-up has made way. */
type Dismiss = () => boolean;

let popups: readonly Dismiss[] = [];

/** For what stands above the screens. Gives the function that ends it. */
export const onDismissPopups = (dismiss: Dismiss): (() => void) => {
  popups = [...popups, dismiss];
  return () => void (popups = popups.filter((other) => other !== dismiss));
};

/**
 * For a screen that somebody asks for from outside, and would not see. One that holds something new stays, and so do those
 * below, which may need its answer.
 */
export const dismissPopups = (): void => {
  for (const dismiss of popups.toReversed()) if (!dismiss()) return;
};
