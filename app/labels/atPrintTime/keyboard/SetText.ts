/** Takes the next text, or what makes it from the current one: keys that follow each other quickly all count. */
export type SetText = (textOrUpdater: string | ((current: string) => string)) => void;
