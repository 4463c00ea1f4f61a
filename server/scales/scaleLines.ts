/*
 * Turns one weighing into the line of text that a given kind of scale writes, without the line
 * end, which the caller adds. Overload goes before stability in each format that marks both, and
 * the sign is written apart from the digits.
 */
import type { ScaleFormatName } from "../../app/scale/scaleFormats";

export interface Weighed {
  readonly grams: number;
  readonly isStable: boolean;
  readonly isOverloaded: boolean;
}

const GRAMS_OF_POUND = 453.59237;

const choose = <Text>(
  { isStable, isOverloaded }: Weighed,
  stable: Text,
  moving: Text,
  overloaded: Text,
): Text => {
  if (isOverloaded) return overloaded;
  return isStable ? stable : moving;
};

/**
 * Negative zero gets no sign either, as it isn't less than 0.
 */
const minus = ({ grams }: Weighed): string => (grams < 0 ? "-" : "");
/**
 * Without its sign, so padding falls between sign and digits: -1234 g in `scale3` ends in "-
 * 1.234 kg".
 */
const kilograms = ({ grams }: Weighed): string => (Math.abs(grams) / 1000).toFixed(3);

/** The line that each kind of scale writes. */
export const scaleLines: Readonly<Record<ScaleFormatName, (weighed: Weighed) => string>> = {
  // A stable -250 g becomes "WS-000250": the minus comes on top of the six digits.
  scale1: (weighed) =>
    weighed.isOverloaded
      ? "WU------"
      : `W${weighed.isStable ? "S" : "U"}${minus(weighed)}${Math.abs(weighed.grams).toFixed().padStart(6, "0")}`,
  scale3: (weighed) =>
    `${choose(weighed, "ST", "US", "OV")},GS,${minus(weighed)}${kilograms(weighed).padStart(8)} kg`,
  // This scale shows nothing below zero.
  bonvoisinScale: (weighed) =>
    `${choose(weighed, "ST", "US", "OL")} NT ${Math.max(0, weighed.grams).toFixed(1).padStart(8)} g`,
  blackScale: (weighed) =>
    weighed.isOverloaded
      ? "U ------"
      : `${weighed.isStable ? "S" : "U"} ${minus(weighed)}${Math.abs(weighed.grams).toFixed()}g`,
  // A stable 1000 g is 2.20 pounds, padded to seven places before "LG" and a space.
  riceLakeScaleCW90X: (weighed) => {
    const pounds = (Math.abs(weighed.grams) / GRAMS_OF_POUND).toFixed(2).padStart(7);
    return `${minus(weighed)}${pounds}LG${choose(weighed, " ", "M", "O")}`;
  },
  mgT60Scale: (weighed) =>
    `${choose(weighed, "ST", "US", "OV")},GS: ${minus(weighed)}${kilograms(weighed)}kg`,
};
