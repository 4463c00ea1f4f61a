/** Services write degrees as numbers or as texts. Undefined for anything else. */
export const toWholeNumber = (value: number | string | undefined): number | undefined => {
  const number = parseInt(String(value), 10);
  return Number.isNaN(number) ? undefined : number;
};
