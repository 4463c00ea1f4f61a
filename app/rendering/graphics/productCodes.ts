import type { BarcodeParts } from "../document/template";

const LENGTH = 5;

/** The digits of a product code, without the check digit. */
const joinDigits =
  (numberSystemLength: number) =>
  ({ numberSystem = "", manufacturerCode = "", productCode = "" }: BarcodeParts): string => {
    const parts = [
      [numberSystem, numberSystemLength],
      [manufacturerCode, LENGTH],
      [productCode, LENGTH],
    ] as const;
    // Refused here, since the library would take an additional digit for the check digit, which is right by chance now
    // and then.
    const tooLong = parts.find(([part, length]) => part.length > length);
    if (tooLong) throw new Error(`"${tooLong[0]}" has more than ${tooLong[1]} digits`);
    return parts.map(([part, length]) => part.padStart(length, "0")).join("");
  };

export const joinUpcDigits = joinDigits(1);
export const joinEan13Digits = joinDigits(2);
