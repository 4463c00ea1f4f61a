/** Whether the text is a port at which a printer can be looked for. */
export const portValidator = (text: string): boolean =>
  /^(\d{1,4}|[1-9]\d{4})$/.test(text) && Number(text) <= 65_535;

/** Whether the text can still become a port, while somebody is typing. */
export const portSoftValidator = (text: string): boolean => text === "" || portValidator(text);

/** A printer can be moved to any port that exists. Leading zeros do no harm. */
export const isPrinterPort = (text: string): boolean =>
  /^\d+$/.test(text) && Number(text) >= 1 && Number(text) <= 65_535;
