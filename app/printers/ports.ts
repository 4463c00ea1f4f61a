/** A printer can be moved to any port that exists. Leading zeros do no harm. */
export const isPrinterPort = (text: string): boolean =>
  /^\d+$/.test(text) && Number(text) >= 1 && Number(text) <= 65_535;
