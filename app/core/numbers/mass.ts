const GRAMS = {
  mcg: 1e-6,
  mg: 1e-3,
  g: 1,
  kg: 1000,
  oz: 28.349523125,
  lb: 453.59237,
  /** Carats. */
  ct: 0.2,
  /** Drams. */
  dr: 1.7718451953125,
  /** Tolas. */
  tol: 11.6638038,
  /** Metric tons. */
  mt: 1e6,
  /** Short tons of 2000 lb. */
  t: 907_184.74,
} as const;
type MassUnit = keyof typeof GRAMS;

export const isUnitOfMass = (unit: string): unit is MassUnit => Object.hasOwn(GRAMS, unit);

const gramsOf = (unit: string): number => {
  if (!isUnitOfMass(unit)) throw new Error(`Unknown unit of mass "${unit}"`);
  return GRAMS[unit];
};

/** `convert(2).from("lb").to("oz")` is 32. An unknown unit throws. */
export const convert = (value: number) => ({
  from: (unit: string) => ({
    to: (other: string): number => (unit === other ? value : (value * gramsOf(unit)) / gramsOf(other)),
  }),
});
