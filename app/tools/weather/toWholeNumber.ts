/** The services send degrees as numbers or texts. Undefined for anything that is no number. */
export const toWholeNumber = (value: number | string | undefined): number | undefined => {
  const number = parseInt(String(value), 10);
  return Number.isNaN(number) ? undefined : number;
};
