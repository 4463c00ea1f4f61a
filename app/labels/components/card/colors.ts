import { getContrast } from "../../../components/theme/color";

const NO_COLOR = "efefef";
const DIGITS = 6;

/** Stored colours come without "#", and some with alpha or cut short. */
export const correctColor = (color: string | null | undefined): string =>
  color ? (color.length === 1 ? color.padStart(DIGITS, "0") : color.slice(0, DIGITS)) : NO_COLOR;

const BARELY_VISIBLE = 1.2;

/** One of the two would vanish on the other. */
export const checkIsLowContrast = (colorA: string, colorB: string): boolean =>
  getContrast(colorA, colorB) <= BARELY_VISIBLE;
