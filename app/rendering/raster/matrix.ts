import { keepBy } from "../document/keepBy";
import { NUMBERS } from "../document/transforms";

/** x' = a x + c y + e, y' = b x + d y + f. */
export type Matrix = readonly [a: number, b: number, c: number, d: number, e: number, f: number];

export const IDENTITY: Matrix = [1, 0, 0, 1, 0, 0];

/** Does `inner` first. */
export const multiply = (outer: Matrix, inner: Matrix): Matrix => [
  outer[0] * inner[0] + outer[2] * inner[1],
  outer[1] * inner[0] + outer[3] * inner[1],
  outer[0] * inner[2] + outer[2] * inner[3],
  outer[1] * inner[2] + outer[3] * inner[3],
  outer[0] * inner[4] + outer[2] * inner[5] + outer[4],
  outer[1] * inner[4] + outer[3] * inner[5] + outer[5],
];

export const translation = (x: number, y: number): Matrix => [1, 0, 0, 1, x, y];
export const scaling = (x: number, y = x): Matrix => [x, 0, 0, y, 0, 0];

/** Quarter turns are whole numbers, so that they give the same dots everywhere. */
const QUARTERS = [
  [1, 0],
  [0, 1],
  [-1, 0],
  [0, -1],
] as const;

function rotation(degrees: number): Matrix {
  const radians = (degrees * Math.PI) / 180;
  const quarter = degrees % 90 === 0 ? QUARTERS[(((degrees / 90) % 4) + 4) % 4] : undefined;
  const [cos, sin] = quarter ?? [Math.cos(radians), Math.sin(radians)];
  return [cos, sin, -sin, cos, 0, 0];
}

const tangent = (degrees: number): number => Math.tan((degrees * Math.PI) / 180);

function toMatrix(name: string, values: readonly number[]): Matrix {
  const [first = 0, second, third = 0, fourth = 0, fifth = 0, sixth = 0] = values;
  switch (name) {
    case "translate":
      return translation(first, second ?? 0);
    case "scale":
      return scaling(first, second ?? first);
    case "rotate":
      return multiply(
        translation(second ?? 0, third),
        multiply(rotation(first), translation(-(second ?? 0), -third)),
      );
    case "skewX":
      return [1, 0, tangent(first), 1, 0, 0];
    case "skewY":
      return [1, tangent(first), 0, 1, 0, 0];
    default:
      return [first, second ?? 0, third, fourth, fifth, sixth];
  }
}

const MOST_TRANSFORMS = 500;
/** Kept, since most parts of a label are where they were in the last print. */
const keepMatrix = keepBy<Matrix>(MOST_TRANSFORMS);

/** Reads the `transform` of an element. */
export const parseMatrix = (text: string): Matrix =>
  keepMatrix(text, () =>
    [...text.matchAll(/([a-z]+)\s*\(([^)]*)\)/gi)].reduce<Matrix>(
      (matrix, [, name = "", values = ""]) =>
        multiply(matrix, toMatrix(name, (values.match(NUMBERS) ?? []).map(Number))),
      IDENTITY,
    ),
  );

/** The factor by which the matrix enlarges. */
export const scaleOf = ([a, b, c, d]: Matrix): number => Math.sqrt(Math.abs(a * d - b * c));

export function invert([a, b, c, d, e, f]: Matrix): Matrix {
  const area = a * d - b * c;
  return [d / area, -b / area, -c / area, a / area, (c * f - d * e) / area, (b * e - a * f) / area];
}
