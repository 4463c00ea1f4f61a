export type GridType = "line" | "dot";

const DOT = 2;

interface Grid {
  readonly type: GridType;
  readonly size: number;
  readonly width: number;
  readonly height: number;
}

/**
 * The grid as one SVG path, since a fine one has thousands of dots. Lines and dots end at the steps, with their right
 * and lower edges.
 */
export const getGridPath = ({ type, size, width, height }: Grid): string => {
  if (size <= 0) return "";
  const steps = (length: number) =>
    Array.from({ length: Math.floor(length / size) }, (_, index) => (index + 1) * size);
  const box = (left: number, top: number, right: number, bottom: number) =>
    `M${left} ${top}H${right}V${bottom}H${left}Z`;
  if (type === "dot")
    return steps(width)
      .flatMap((x) => steps(height).map((y) => box(x - DOT, y - DOT, x, y)))
      .join("");
  return [
    ...steps(width).map((x) => box(x - 1, 0, x, height)),
    ...steps(height).map((y) => box(0, y - 1, width, y)),
  ].join("");
};
