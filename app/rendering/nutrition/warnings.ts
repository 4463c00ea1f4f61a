import { type Issue, type ItemLocation, WarningType } from "../document/issues";

/** The smallest type of a panel, in points. */
export const SMALLEST_TYPE = 6;

/** For a panel that had to be drawn smaller than the law allows. */
export const createScaleWarnings = (scale: number, location: ItemLocation, panel: string): readonly Issue[] =>
  scale < 1
    ? [
        {
          type: WarningType.MinFontSizeConstraintBroken,
          details: {
            location,
            message: `The smallest font size allowed on ${panel} nutrition facts is ${SMALLEST_TYPE}pt, but this label was scaled down to ${(SMALLEST_TYPE * scale).toFixed(2)}pt in order to fit all of the content.`,
          },
        },
      ]
    : [];

/** One warning for all texts that are too small, and one for all that do not fit. */
export function consolidateWarnings(warnings: readonly Issue[], location: ItemLocation): readonly Issue[] {
  const { MinFontSizeConstraintBroken, FDAMinFontSizeBroken, ContentDoesNotFit } = WarningType;
  const others = warnings.filter(
    ({ type }) => type !== MinFontSizeConstraintBroken && type !== ContentDoesNotFit,
  );
  const tooSmall = warnings.find(({ type }) => type === MinFontSizeConstraintBroken);
  return [
    ...others,
    ...(tooSmall ? [{ type: FDAMinFontSizeBroken, details: { ...tooSmall.details, location } }] : []),
    ...(warnings.some(({ type }) => type === ContentDoesNotFit)
      ? [{ type: ContentDoesNotFit, details: { location } }]
      : []),
  ];
}
