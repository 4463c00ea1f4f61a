import { View } from "react-native";
import { Drawing, type Stroke } from "../platform/drawing";

const FRAME = { width: 96, height: 96 };

/** The upper half of a circle, from left to right. */
const arch = (x: number, y: number, radius: number): Stroke =>
  Array.from({ length: 17 }, (_, index) => {
    const angle = Math.PI * (1 + index / 16);
    return [x + radius * Math.cos(angle), y + radius * Math.sin(angle)] as const;
  });

const DRAWINGS = {
  box: {
    lineWidth: 3,
    strokes: [
      // The three sides that are seen, and the flaps that stand open.
      [
        [16, 40],
        [48, 54],
        [80, 40],
        [80, 74],
        [48, 88],
        [16, 74],
        [16, 40],
      ],
      [
        [48, 54],
        [48, 88],
      ],
      [
        [16, 40],
        [48, 28],
        [80, 40],
      ],
      [
        [16, 40],
        [6, 28],
        [38, 16],
        [48, 28],
        [58, 16],
        [90, 28],
        [80, 40],
      ],
    ],
  },
  logo: {
    lineWidth: 12,
    strokes: [
      [
        [30, 24],
        [30, 72],
      ],
      [
        [68, 24],
        [48, 49],
        [68, 72],
      ],
    ],
  },
  "lock-outline": {
    lineWidth: 5,
    strokes: [
      [
        [22, 42],
        [74, 42],
        [74, 84],
        [22, 84],
        [22, 42],
      ],
      [[32, 42], ...arch(48, 28, 16), [64, 42]],
      [
        [48, 58],
        [48, 68],
      ],
    ],
  },
} as const satisfies Record<string, { readonly lineWidth: number; readonly strokes: readonly Stroke[] }>;

export type EmptyStateImageName = keyof typeof DRAWINGS;

interface Props {
  readonly img: EmptyStateImageName;
  readonly size: number;
  readonly color: string;
}

export const EmptyStateImage = ({ img, size, color }: Props) => (
  <View style={{ width: size, height: size }}>
    <Drawing {...DRAWINGS[img]} color={color} frame={FRAME} />
  </View>
);
