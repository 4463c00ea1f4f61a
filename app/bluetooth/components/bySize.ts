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
/** A tablet of 1280 by 800 is low too: below a name of two lines there is no room for all that a probe says. */
const LOW = lyingUpTo(899);

/** Whether the screen is so low that the value needs the room, and other parts have to stand beside each other. */
export const useIsLow = (): boolean => {
  const { height, orientation } = useDimensions();
  return height <= LOW.maxHeight && orientation === LOW.orientation;
};

/** Styles for `useStylesheet` that grow with the screen: people read a probe's value from where the food is. */
export const bySize = <Name extends string>(sizes: {
  readonly small: Style<Name>;
  readonly medium: Style<Name>;
  readonly large: Style<Name>;
  /** Changes for lower screens. */
  readonly landscape?: Style<Name>;
}): readonly Entry<Name>[] => [
  { query: {}, style: sizes.small },
  { query: SCREEN_SIZE.MEDIUM, style: sizes.medium },
  { query: SCREEN_SIZE.LARGE_PORTRAIT, style: sizes.large },
  { query: SCREEN_ORIENTATION.LANDSCAPE, style: { ...sizes.large, ...sizes.landscape } },
  { query: SMALL_TABLET, style: { ...sizes.medium, ...sizes.landscape } },
  { query: PHONE, style: sizes.small },
];
