/** Gives whether the pop-up has made way. */
type Dismiss = () => boolean;

let popups: readonly Dismiss[] = [];

/** Has a pop-up make way when `dismissPopups` asks for it. Gives the function that ends it. */
export const onDismissPopups = (dismiss: Dismiss): (() => void) => {
  popups = [...popups, dismiss];
  return () => void (popups = popups.filter((other) => other !== dismiss));
};

/**
 * Closes the pop-ups above a screen that somebody asks for from outside, such as by a notification. One that holds something
 * new stays, and so do those below, which may need its answer.
 */
export const dismissPopups = (): void => {
  for (const dismiss of popups.toReversed()) if (!dismiss()) return;
};
