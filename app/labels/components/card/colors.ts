import { getContrast } from "../../../components/theme/color";

const NO_COLOR = "efefef";
const DIGITS = 6;

/** Six hex digits of a stored colour. Those have no "#", and some have an alpha value or lack their zeros. */
export const correctColor = (color: string | null | undefined): string =>
  color ? (color.length === 1 ? color.padStart(DIGITS, "0") : color.slice(0, DIGITS)) : NO_COLOR;

const BARELY_VISIBLE = 1.2;

/** Whether one colour can hardly be seen on the other. */
export const checkIsLowContrast = (colorA: string, colorB: string): boolean =>
  getContrast(colorA, colorB) <= BARELY_VISIBLE;
