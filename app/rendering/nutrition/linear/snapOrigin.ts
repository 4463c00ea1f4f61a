/*
 * Rounds a text origin to whole dots, up or down on each axis according to the summed angles of
 * the transforms.
 */
import type { Size } from "../../document/geometry";
import type { TransformOperation } from "../../document/transforms";

/**
 * Whole values return early, since 4 plus 0.5 would be rounded to 5.
 */
const snapToNearestInteger = (value: number, direction: number): number =>
  Number.isInteger(value) ? value : Math.round(value + direction * 0.5);

/** Moves a place inwards to whole dots, whichever way its row is turned. */
export function snapOriginToNearestFullPixel(origin: Size, transforms: readonly TransformOperation[]): Size {
  const angle = transforms.reduce((sum, operation) => sum + ("angle" in operation ? operation.angle : 0), 0);
  const [sine, cosine] = [Math.sin, Math.cos].map((of) => of((angle * Math.PI) / 180)) as [number, number];
  // Unturned, both directions are 1 and 2.4 becomes 3; at 90 degrees x gets -1 and 2.4 becomes 2.
  return {
    x: snapToNearestInteger(origin.x, Math.round(cosine - sine)),
    y: snapToNearestInteger(origin.y, Math.round(sine + cosine)),
  };
}
