export { isHex } from "../../core/uuid";

/**
 * The dots come on top of the length: "abcdef" cut at 5 gives eight characters.
 */
export const getCroppedText = (text: string, length: number): string =>
  text.length <= length ? text : `${text.slice(0, length)}...`;
