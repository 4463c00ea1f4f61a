/*
 * Turns the outcome of fitting a text into warnings. The words are first reduced to one for each
 * item, then compared with the limits of that item and of the whole text. A last check adds one
 * warning for the container if the text doesn't fit.
 */
import type { Size } from "../document/geometry";
import { type Issue, type ItemLocation, WarningType } from "../document/issues";
import type { TextConstraints, TextWord } from "./words";

interface SizedText {
  /** Dots, for words with the scale 1. */
  readonly baseFontSize: number;
  readonly constraints: Pick<TextConstraints, "minFontHeight" | "maxFontHeight" | "minFontHandling">;
  readonly containerLocation: ItemLocation;
  readonly containerSize: Size;
  readonly contentSize: Size;
  readonly everythingFits: boolean;
  readonly words: readonly Pick<TextWord, "wordScale" | "maxFontSize" | "minFontSize" | "location">[];
}

const toSides = ({ x, y }: Size) => ({ width: x, height: y });

/** Warnings about texts that are too small, too large or too long, one of a kind for each item. */
export function generateTextSizeWarnings({
  baseFontSize,
  constraints: { minFontHeight, maxFontHeight = Infinity, minFontHandling },
  containerLocation,
  containerSize,
  contentSize,
  everythingFits,
  words,
}: SizedText): readonly Issue[] {
  // Compares neighbours only, so the words of an item have to stand together. The first word is
  // kept even if its item has no id, which would equal the missing word before it.
  const items = words.filter(
    (word, at) => word.location.itemId !== words[at - 1]?.location.itemId || at === 0,
  );
  const solvedSizeOf = ({ wordScale }: (typeof words)[number]) => baseFontSize * wordScale;

  // A maxFontSize of 0 sets no limit, and without a maxFontHeight nothing is too large.
  const tooLarge = items.filter(
    (item) => baseFontSize > maxFontHeight && item.maxFontSize > 0 && solvedSizeOf(item) > item.maxFontSize,
  );
  // With a base size of 6, a minFontHeight of 8 and a scale of 1.5, an item that wants 12 gets 9
  // and is reported.
  const tooSmall = items.filter(
    (item) => baseFontSize < minFontHeight && solvedSizeOf(item) < item.minFontSize,
  );
  return [
    ...tooLarge.map((item) => ({
      type: WarningType.MaxFontSizeConstraintBroken,
      details: {
        location: item.location,
        minSize: maxFontHeight * item.wordScale,
        solvedSize: solvedSizeOf(item),
      },
    })),
    ...tooSmall.map((item) => ({
      type: WarningType.MinFontSizeConstraintBroken,
      details: {
        minFontHandling,
        location: item.location,
        minSize: minFontHeight * item.wordScale,
        solvedSize: solvedSizeOf(item),
      },
    })),
    ...(everythingFits
      ? []
      : [
          {
            type: WarningType.ContentDoesNotFit,
            details: {
              location: containerLocation,
              spaceAvailable: toSides(containerSize),
              spaceNeeded: toSides(contentSize),
            },
          },
        ]),
  ];
}
