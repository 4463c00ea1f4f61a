import { useAppTheme } from "../../components";
import { Drawing, type Stroke } from "../../platform/drawing";

const FRAME = { width: 100, height: 100 };

const box = (left: number, top: number, right: number, bottom: number): Stroke => [
  [left, top],
  [right, top],
  [right, bottom],
  [left, bottom],
  [left, top],
];
const line = (...points: Stroke): Stroke => points;
const shelf = (height: number): Stroke => line([28, height], [72, height]);

/** Drawings of units, each with the place of its sensor. */
const UNITS = {
  drawer: {
    strokes: [
      box(14, 24, 86, 82),
      line([14, 52], [86, 52]),
      box(14, 52, 86, 56),
      line([44, 66], [56, 66]),
      line([22, 24], [30, 32], [70, 32], [78, 24]),
      line([30, 32], [30, 46], [70, 46], [70, 32]),
    ],
    sensor: [46, 35],
  },
  freezer: {
    strokes: [
      box(12, 14, 88, 88),
      box(22, 24, 56, 88),
      line([50, 54], [50, 62]),
      box(64, 22, 82, 34),
      line([68, 25], [78, 31]),
      line([78, 25], [68, 31]),
      line([62, 60], [84, 60]),
      line([62, 74], [84, 74]),
    ],
    sensor: [68, 42],
  },
  rack: {
    strokes: [
      box(26, 8, 74, 90),
      ...[22, 36, 50, 64, 78].map(shelf),
      line([32, 34], [44, 34]),
      line([50, 48], [64, 48]),
      line([34, 62], [52, 62]),
    ],
    sensor: [56, 24],
  },
} as const satisfies Readonly<
  Record<string, { strokes: readonly Stroke[]; sensor: readonly [number, number] }>
>;

/** The drawing of a unit with its sensor, as large as there is room. */
export const UnitDrawing = ({ unit }: { readonly unit: keyof typeof UNITS }) => {
  const { colors } = useAppTheme();
  const { strokes, sensor } = UNITS[unit];
  const [x, y] = sensor;
  return (
    <>
      <Drawing strokes={strokes} color={colors.textMuted} lineWidth={1.5} frame={FRAME} />
      <Drawing strokes={[box(x, y, x + 8, y + 6)]} color={colors.primary} lineWidth={3} frame={FRAME} />
    </>
  );
};
