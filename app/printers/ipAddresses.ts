const OCTET = "(25[0-5]|2[0-4]\\d|1?\\d?\\d)";
const ADDRESS = new RegExp(`^${OCTET}(\\.${OCTET}){3}$`);

/** Whether a printer can be reached there. */
export const isIpAddress = (text: string): boolean => ADDRESS.test(text);
