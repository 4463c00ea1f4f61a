export const getCroppedText = (text: string, length: number): string =>
  text.length <= length ? text : `${text.slice(0, length)}...`;

/** The form of row ids. */
export const isHex = (text: string): boolean => /^[0-9a-f]{32}$/i.test(text);
