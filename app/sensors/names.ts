import { DEFAULT_STRING_LIMIT, NO_READING_VALUE } from "./constants";

/** Cuts a text after so many letters. */
export const trimString = (text: string | null | undefined, limit: number = DEFAULT_STRING_LIMIT): string => {
  if (text == null) return NO_READING_VALUE;
  return text === NO_READING_VALUE || text.length <= limit ? text : `${text.slice(0, limit)}...`;
};
