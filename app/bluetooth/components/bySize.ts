import {
  Orientation,
  SCREEN_ORIENTATION,
  SCREEN_SIZE,
  useDimensions,
  type useStylesheet,
} from "../../components";

type Entry<Name extends string> = Parameters<typeof useStylesheet<Name>>[0][number];
type Style<Name extends string> = Entry<Name>["style"];

const lyingUpTo = (maxHeight: number) => ({ maxHeight, orientation: Orientation.Landscape });
const PHONE = lyingUpTo(599);
const SMALL_TABLET = lyingUpTo(699);
/** Of a tablet the browser and the system take their bars. */
const LOW = lyingUpTo(799);

/** There the value needs the room of all that can stand beside something else. */
export const useIsLow = (): boolean => {
  const { height, orientation } = useDimensions();
  return height <= LOW.maxHeight && orientation === LOW.orientation;
};

/** For `useStylesheet`. What a probe says is read from where the food is, so it grows with the screen. */
export const bySize = <Name extends string>(sizes: {
  readonly small: Style<Name>;
  readonly medium: Style<Name>;
  readonly large: Style<Name>;
  /** What is different from that where the screen is lower. */
  readonly landscape?: Style<Name>;
}): readonly Entry<Name>[] => [
  { query: {}, style: sizes.small },
  { query: SCREEN_SIZE.MEDIUM, style: sizes.medium },
  { query: SCREEN_SIZE.LARGE_PORTRAIT, style: sizes.large },
  { query: SCREEN_ORIENTATION.LANDSCAPE, style: { ...sizes.large, ...sizes.landscape } },
  { query: SMALL_TABLET, style: { ...sizes.medium, ...sizes.landscape } },
  { query: PHONE, style: sizes.small },
];
