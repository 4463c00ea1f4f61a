/*
 * Draws a ruler whose middle stands for the true weight, with a fixed pointer below it and a
 * second pointer above that moves with the reading of the scale. The ruler is drawn in whole
 * segments, usually wider than the view, and the view box cuts out its middle. When the reading is
 * too far off to fit, the moving pointer becomes an arrow at the edge.
 */
import Svg, { Path, Rect } from "react-native-svg";
import { useAppTheme } from "../../../../components";
import { getScaleReadingColor, getStandardWeightColor } from "./readingColors";

interface Props {
  readonly width: number;
  readonly scaleValue: number;
  readonly weightValue: number;
}

/**
 * Two units long, so that half of any number of segments is a multiple of UNIT and a large bar
 * stands in the middle.
 */
const SEGMENT = 400;
const BAR_DISTANCE = 20;
/** Distance between two large bars. It stands for one unit of weight. */
const UNIT = 200;
const BAND = 65;
const HEIGHT = 114;
const BARS_END = 56.5;
const BARS = {
  small: { width: 2, height: 16 },
  medium: { width: 3, height: 28 },
  large: { width: 3, height: 44 },
} as const;
/** Half the width of a pointer. */
const POINTER = 10;

/**
 * The large bars are tested first, since 200 is also a multiple of 100. So 0 and 200 are large,
 * 100 is medium and 20 is small.
 */
const getBar = (at: number) => {
  if (at % UNIT === 0) return BARS.large;
  return at % (UNIT / 2) === 0 ? BARS.medium : BARS.small;
};

/** Where to draw the pointer, counted from the middle. "left" or "right" if it would be beyond that edge. */
export function findPointer(
  scaleValue: number,
  weightValue: number,
  width: number,
): number | "left" | "right" {
  // Each limit is half a pointer short of the edge, so that a pointer that is drawn is not cut
  // off.
  const distance = (scaleValue - weightValue) * UNIT;
  if (distance < POINTER - width / 2) return "left";
  return distance > width / 2 - POINTER ? "right" : distance;
}

/** Shows how far the reading of the scale is from the true weight. */
export const CalibrationRuler = ({ width, scaleValue, weightValue }: Props) => {
  const theme = useAppTheme();
  const { colors } = theme;
  const length = Math.ceil(width / SEGMENT) * SEGMENT;
  const middle = length / 2;
  // One more than the number of gaps, for the bar at the far end: a width of 500 gives a length of
  // 800 and 41 bars.
  const bars = Array.from({ length: length / BAR_DISTANCE + 1 }, (_, index) => index * BAR_DISTANCE);
  const pointer = findPointer(scaleValue, weightValue, width);
  // At an edge, the tip touches the border and points outwards. Otherwise it points down at the
  // bars.
  const drawPointer = () => {
    if (pointer === "left") return `M${middle - width / 2} 10l${POINTER} -8v16z`;
    if (pointer === "right") return `M${middle + width / 2} 10l${-POINTER} -8v16z`;
    return `M${middle + pointer} 12l${-POINTER} -12h${2 * POINTER}z`;
  };
  // For a width of 500 the view starts at 150 of 800, which centres the middle bar. The negative
  // top leaves equal room above and below the band for the pointers.
  return (
    <Svg
      width={width}
      height={HEIGHT}
      viewBox={`${middle - width / 2} ${(BAND - HEIGHT) / 2} ${width} ${HEIGHT}`}
    >
      <Rect width={length} height={BAND} fill={colors.gray100} />
      <Path d={`M0 0h${length}M0 ${BAND}h${length}`} stroke={colors.divider} />
      {bars.map((at) => {
        const bar = getBar(at);
        return (
          <Rect
            key={at}
            {...bar}
            x={at - bar.width / 2}
            y={BARS_END - bar.height}
            rx={bar.width / 2}
            fill={colors.gray500}
          />
        );
      })}
      <Path
        d={`M${middle} ${BARS_END}l${POINTER} 12h${-2 * POINTER}z`}
        fill={getStandardWeightColor(theme, weightValue, scaleValue > 0)}
      />
      <Path d={drawPointer()} fill={getScaleReadingColor(theme, scaleValue)} />
    </Svg>
  );
};
