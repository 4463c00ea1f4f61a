/** Takes a new text, or a function that makes it from the present one, so that keys pressed quickly all count. */
export type SetText = (textOrUpdater: string | ((current: string) => string)) => void;
