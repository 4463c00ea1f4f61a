import type { BarcodeParts } from "../document/template";

const LENGTH = 5;

/** The digits of a product, without the one that checks them. */
const joinDigits =
  (numberSystemLength: number) =>
  ({ numberSystem = "", manufacturerCode = "", productCode = "" }: BarcodeParts): string => {
    const parts = [
      [numberSystem, numberSystemLength],
      [manufacturerCode, LENGTH],
      [productCode, LENGTH],
    ] as const;
    // One digit too many would be taken for the check, and now and then it would be right.
    const tooLong = parts.find(([part, length]) => part.length > length);
    if (tooLong) throw new Error(`"${tooLong[0]}" has more than ${tooLong[1]} digits`);
    return parts.map(([part, length]) => part.padStart(length, "0")).join("");
  };

export const joinUpcDigits = joinDigits(1);
export const joinEan13Digits = joinDigits(2);
