const START_OF_ADDRESS = /^(\d{1,3}\.){0,3}\d{0,3}$/;

/** For what somebody is still typing. */
export const ipAddressSoftValidator = (text: string): boolean =>
  START_OF_ADDRESS.test(text) && text.split(".").every((part) => Number(part) <= 255);

/** Whether a printer can be reached there. */
export const ipAddressValidator = (text: string): boolean =>
  ipAddressSoftValidator(text) && /^\d+(\.\d+){3}$/.test(text);

/** The number keys of a phone have a comma in place of the point where people write fractions with it. */
export const withPoints = (typed: string): string => typed.trim().replaceAll(",", ".");

/** Some printers show three digits for each number. Others would take those with a zero in front as octal. */
export const withoutLeadingZeros = (text: string): string => text.replaceAll(/\b0+(?=\d)/g, "");
