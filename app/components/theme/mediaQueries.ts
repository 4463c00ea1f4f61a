import type { TextStyle } from "react-native";
import { type Dimensions, Orientation, useDimensions } from "./dimensions";

/** The windows for which styles hold. The bounds are inclusive; one that is left out matches every window. */
interface MediaQuery {
  readonly minWidth?: number;
  readonly maxWidth?: number;
  readonly minHeight?: number;
  readonly maxHeight?: number;
  readonly orientation?: Orientation;
}

export const SCREEN_SIZE = {
  SMALL: { maxWidth: 375, maxHeight: 699 },
  MEDIUM: { minWidth: 375, maxWidth: 599, minHeight: 700 },
  LARGE: { minWidth: 600 },
  LARGE_PORTRAIT: { minWidth: 600, orientation: Orientation.Portrait },
} as const satisfies Record<string, MediaQuery>;

export const SCREEN_ORIENTATION = {
  LANDSCAPE: { orientation: Orientation.Landscape },
  PORTRAIT: { orientation: Orientation.Portrait },
} as const satisfies Record<string, MediaQuery>;

type NamedStyles<Name extends string> = Readonly<Partial<Record<Name, TextStyle>>>;

type MediaQueryStyles<Name extends string> = readonly {
  readonly query: MediaQuery;
  readonly style: NamedStyles<Name>;
}[];

const matches = (query: MediaQuery, { width, height, orientation }: Dimensions): boolean =>
  width >= (query.minWidth ?? 0) &&
  width <= (query.maxWidth ?? Infinity) &&
  height >= (query.minHeight ?? 0) &&
  height <= (query.maxHeight ?? Infinity) &&
  orientation === (query.orientation ?? orientation);

/** The styles of all entries that match the window. A later one overrides single properties of an earlier one. */
const mergeMatching = <Name extends string>(
  list: MediaQueryStyles<Name>,
  window: Dimensions,
): NamedStyles<Name> => {
  const merged: Record<string, TextStyle> = {};
  for (const { query, style } of list)
    if (matches(query, window))
      for (const [name, part] of Object.entries<TextStyle | undefined>(style))
        merged[name] = { ...merged[name], ...part };
  return merged as NamedStyles<Name>;
};

/** Styles that follow the size of the window. */
export const useStylesheet = <Name extends string>(list: MediaQueryStyles<Name>): NamedStyles<Name> =>
  mergeMatching(list, useDimensions());
