import { createConverter } from "../core/numbers/unitConverter";

export const { byte } = createConverter({
  byte: { name: "byte", factor: 1 },
  kilobyte: { name: "kilobyte", factor: 1024 },
  megabyte: { name: "megabyte", factor: 1024 ** 2 },
  gigabyte: { name: "gigabyte", factor: 1024 ** 3 },
});
