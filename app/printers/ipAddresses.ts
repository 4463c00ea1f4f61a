const START_OF_ADDRESS = /^(\d{1,3}\.){0,3}\d{0,3}$/;

/** Whether the text can still become an address, while somebody is typing. */
export const ipAddressSoftValidator = (text: string): boolean =>
  START_OF_ADDRESS.test(text) && text.split(".").every((part) => Number(part) <= 255);

/** Whether the text is an address that a printer can have. */
export const ipAddressValidator = (text: string): boolean =>
  ipAddressSoftValidator(text) && /^\d+(\.\d+){3}$/.test(text);

/** Replaces commas by points. In some languages, the number keys of a phone only have a comma. */
export const withPoints = (typed: string): string => typed.trim().replaceAll(",", ".");

/** Removes leading zeros, which some printers show. Other programs would read such numbers as octal. */
export const withoutLeadingZeros = (text: string): string => text.replaceAll(/\b0+(?=\d)/g, "");
