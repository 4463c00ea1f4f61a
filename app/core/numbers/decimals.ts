// Numbers that people typed or read off a display. Binary fractions would show: 0.1 + 0.2, or 2.25 rounded to 2.2.

/** Moves the decimal point, without multiplying. */
const shift = (value: number, places: number): number => {
  const [digits, exponent = "0"] = String(value).split("e");
  return Number(`${digits}e${Number(exponent) + places}`);
};

/** To one decimal place. A half goes up: 2.25 is 2.3, and -2.25 is -2.2. */
export const roundToTenths = (value: number): number => shift(Math.round(shift(value, 1)), -1);
export const roundToHundredths = (value: number): number => shift(Math.round(shift(value, 2)), -2);

/** Adds a whole number. */
export const addWhole = (value: number, step: number): number => {
  const places = String(value).split(".")[1]?.length ?? 0;
  return Number((value + step).toFixed(Math.min(places, 100)));
};
