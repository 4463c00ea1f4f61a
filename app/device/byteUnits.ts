import { createConverter, type Quantity } from "../core/numbers/unitConverter";

export const unitDefinitions = {
  byte: { name: "byte", factor: 1 },
  kilobyte: { name: "kilobyte", factor: 1024 },
  megabyte: { name: "megabyte", factor: 1024 ** 2 },
  gigabyte: { name: "gigabyte", factor: 1024 ** 3 },
} as const;
type ByteUnit = keyof typeof unitDefinitions;

const units = createConverter<ByteUnit>(unitDefinitions);
export const { byte, kilobyte, megabyte, gigabyte } = units;

/** An amount of data in a unit that is known only by its name. */
export const data = (value: number, unitName: string): Quantity<ByteUnit> => {
  if (!Object.hasOwn(units, unitName)) throw new Error(`Invalid unit: ${unitName}`);
  return units[unitName as ByteUnit](value);
};
