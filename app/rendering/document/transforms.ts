/** A movement or rotation of a part of a label. Angles are in degrees, clockwise. */
export type TransformOperation =
  | { readonly name: "translate"; readonly x: number; readonly y: number }
  | { readonly name: "rotate"; readonly angle: number };

export const translate = (x: number, y: number): TransformOperation => ({ name: "translate", x, y });
export const rotate = (angle: number): TransformOperation => ({ name: "rotate", angle });

export const toTransformText = (operations: readonly TransformOperation[]): string =>
  operations
    .map((operation) =>
      operation.name === "translate"
        ? `translate(${operation.x} ${operation.y})`
        : `rotate(${operation.angle})`,
    )
    .join(" ");

/** The numbers in an attribute, whatever stands between them. */
export const NUMBERS = /[-+]?(?:\d+\.?\d*|\.\d+)(?:e[-+]?\d+)?/gi;

/** Reads what `toTransformText` wrote, and the same in pictures from outside. Scales and the like are left out. */
export const parseTransforms = (text: string): readonly TransformOperation[] =>
  [...text.matchAll(/(translate|rotate)\s*\(([^)]*)\)/g)].map(([, name, values = ""]) => {
    const [first = 0, second = 0] = (values.match(NUMBERS) ?? []).map(Number);
    return name === "translate" ? translate(first, second) : rotate(first);
  });
