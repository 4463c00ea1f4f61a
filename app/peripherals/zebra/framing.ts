/** Begins each line of an answer. */
export const STX = "\x02";
/** Ends each line of an answer, before carriage return and line feed. */
export const ETX = "\x03";

const remove = (text: string, ...characters: readonly string[]): string =>
  characters.reduce((rest, character) => rest.replaceAll(character, ""), text);

export const withoutFraming = (text: string): string => remove(text, STX, ETX, "\r");
export const withoutNul = (text: string): string => remove(text, "\0");
