import { fastHash } from "../../core/text/hash";
import { files } from "../../platform/files";
import { Font, type FontParams, parseFont } from "./Font";

export const DEFAULT_FONT_KEY = "default";

export const FontStyle = { Normal: "normal", Italic: "italic", Condensed: "condensed" } as const;

export const FontWeight = {
  Thin: 100,
  ExtraLight: 200,
  Light: 300,
  Normal: 400,
  Medium: 500,
  SemiBold: 600,
  Bold: 700,
  ExtraBold: 800,
  Black: 900,
} as const;

type Content = string | Uint8Array;
/** The bytes of a font file, or the path of one among the application's files. */
export type FontSource = Content | Promise<Content> | (() => Content | Promise<Content>);
/** The sources of one family, by style and weight. */
type FontSources = Readonly<Record<string, Readonly<Record<number, FontSource>>>>;
/** The sources of all fonts, by family. */
export type FontFamilies = Readonly<Record<string, FontSource | FontSources>>;

type Family = Map<string, Map<number, Font>>;

/** The loaded families by name. One of them is also listed as `DEFAULT_FONT_KEY`. */
const families = new Map<string, Family>();
let fontsVersion = 0;

/**
 * Names the set of loaded fonts. A layout that was made with other fonts is no longer valid: its texts may need more
 * room, or lack letters.
 */
export const getFontsVersion = (): number => fontsVersion;

function keepFamily(name: string, family: Family): void {
  families.set(name, family);
  const loaded = [...families].map(([key, styles]) => {
    const fonts = [...styles.values()].flatMap((weights) => [...weights.values()]);
    return [key, ...fonts.map(({ bytes }) => bytes?.length)].join(" ");
  });
  // Sorted, since fonts come in any order.
  fontsVersion = fastHash(loaded.toSorted().join());
}

const createFamily = (): Family => new Map(Object.values(FontStyle).map((style) => [style, new Map()]));

function addFont(family: Family, font: Font): void {
  const [, weight, style] = font.params;
  const weights = family.get(style) ?? new Map<number, Font>();
  family.set(style, weights.set(weight, font));
}

async function loadFont(
  source: FontSource,
  params: FontParams = [DEFAULT_FONT_KEY, FontWeight.Normal, FontStyle.Normal],
): Promise<Font> {
  const content = await (typeof source === "function" ? source() : source);
  return parseFont(typeof content === "string" ? await files.read(content) : content, params);
}

const isSingle = (source: FontSource | FontSources): source is FontSource =>
  typeof source !== "object" || source instanceof Uint8Array || source instanceof Promise;

async function loadFamily(name: string, source: FontSource | FontSources): Promise<void> {
  const styles = isSingle(source) ? { [FontStyle.Normal]: { [FontWeight.Normal]: source } } : source;
  const fonts = await Promise.all(
    Object.entries(styles).flatMap(([style, weights]) =>
      Object.entries(weights).map(([weight, face]) => loadFont(face, [name, Number(weight), style])),
    ),
  );
  // A family without fonts is an error, or its texts would be missing without a message.
  if (fonts.length === 0) throw new Error("It has no fonts");
  const family = createFamily();
  for (const font of fonts) addFont(family, font);
  keepFamily(name, family);
}

/** Throws one error for all that were rejected. */
function handleLoadFontRejections(results: readonly PromiseSettledResult<unknown>[]): void {
  const reasons = results.flatMap((result) => (result.status === "rejected" ? [result.reason] : []));
  if (reasons.length > 0) throw new Error(reasons.join(", "));
}

/** Loads the families that are not there yet. When some fail, the others are there all the same. */
export async function loadFonts(fonts: FontFamilies): Promise<ReadonlyMap<string, Family>> {
  const missing = Object.entries(fonts).filter(([name]) => !families.has(name));
  const results = await Promise.allSettled(
    missing.map(([name, source]) =>
      loadFamily(name, source).catch((error: unknown) => {
        throw `Failed to load font ${name}: ${String(error)}`;
      }),
    ),
  );
  if (!families.has(DEFAULT_FONT_KEY) && missing[0]) setDefaultFont(missing[0][0]);
  handleLoadFontRejections(results);
  return families;
}

export function setDefaultFont(name: string): void {
  const family = families.get(name);
  if (family) keepFamily(DEFAULT_FONT_KEY, family);
}

export const hasDefaultFont = (): boolean => families.has(DEFAULT_FONT_KEY);

export function clearFontCache(): void {
  families.clear();
  fontsVersion = 0;
}

/** The nearest weight. For a light text lighter ones are preferred, and for a bold text bolder ones. */
export function findClosestWeight(weight: number, weights: readonly number[]): number | undefined {
  const lighter = weights.filter((other) => other <= weight);
  const heavier = weights.filter((other) => other >= weight);
  const [heaviest, lightest] = [Math.max(...lighter), Math.min(...heavier)];
  const [first, second] = weight <= FontWeight.Normal ? [heaviest, lightest] : [lightest, heaviest];
  return [first, second].find(Number.isFinite);
}

/** The font itself, or the nearest to it that is there. */
export function getFont(
  family: string,
  weight: number = FontWeight.Normal,
  style: string = FontStyle.Normal,
): Font | undefined {
  const styles = families.get(family) ?? families.get(DEFAULT_FONT_KEY);
  if (!styles) return undefined;
  const wanted = styles.get(style);
  const weights = wanted?.size ? wanted : [...styles.values()].find((fonts) => fonts.size > 0);
  return weights?.get(findClosestWeight(weight, [...weights.keys()]) ?? weight);
}

/** For a letter that the font of its text lacks. The default comes first, since the others stand in the order in which they came. */
export function findFontWith(codePoint: number): Font | undefined {
  for (const name of [DEFAULT_FONT_KEY, ...families.keys()])
    for (const fonts of families.get(name)?.values() ?? [])
      for (const font of fonts.values()) if (font.file.hasGlyphForCodePoint(codePoint)) return font;
  return undefined;
}
