const OCTET = "(25[0-5]|2[0-4]\\d|1?\\d?\\d)";
const ADDRESS = new RegExp(`^${OCTET}(\\.${OCTET}){3}$`);

/** Whether a printer can be reached there. */
export const isIpAddress = (text: string): boolean => ADDRESS.test(text);

const START_OF_ADDRESS = /^(\d{1,3}\.){0,3}\d{0,3}$/;

/** For what somebody is still typing. */
export const isStartOfIpAddress = (text: string): boolean =>
  START_OF_ADDRESS.test(text) && text.split(".").every((part) => Number(part) <= 255);

/** Some printers show three digits for each number. Others would take those with a zero in front as octal. */
export const withoutLeadingZeros = (text: string): string => text.replaceAll(/\b0+(?=\d)/g, "");
