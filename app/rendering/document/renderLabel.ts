import { getFontsVersion } from "../fonts/fontCache";
import { getItemKind, isTextType } from "../itemKinds";
import { renderText } from "../text/renderText";
import { drawOutline } from "./drawOutline";
import { type Issue, type ItemLocation, WarningType } from "./issues";
import { keepBy } from "./keepBy";
import { LabelCache } from "./LabelCache";
import { HorizontalAlign, type ItemRenderResult, type LabelRenderResult } from "./results";
import { parseTransforms, toTransformText, translate } from "./transforms";
import type { ItemValue, TemplateValues } from "./values";
import { element, findElements, parseNumericAttribute, replaceElements, type XmlElement } from "./xml";

interface RenderOptions {
  /** Dots per inch. */
  readonly dpi: number;
  /** Leaves texts that may wrap to a canvas that draws text by itself. */
  readonly deferTextRender?: boolean;
}

/** A place in a row, with the value of its item. */
interface Place {
  readonly item: XmlElement;
  readonly type: string;
  readonly x: number;
  readonly width: number;
  readonly height: number;
  readonly invertColors: boolean;
  readonly location: Required<ItemLocation>;
  readonly data: ItemValue;
}

const textOf = (value: string | number | undefined): string => String(value ?? "");

/** An item that does not say where it stands follows the one before it. */
function readPlace(item: XmlElement, values: TemplateValues, next: number): Place {
  const { attributes } = item;
  const itemId = textOf(attributes.id);
  return {
    item,
    type: textOf(attributes.type),
    x: parseNumericAttribute(attributes.x, next),
    width: parseNumericAttribute(attributes.width),
    height: parseNumericAttribute(attributes.height),
    invertColors: Boolean(attributes.invertColors),
    location: {
      sectionId: textOf(attributes["gphr-sectionId"]),
      columnId: textOf(attributes["gphr-columnId"]),
      rowId: textOf(attributes["gphr-rowId"]),
      itemId,
    },
    data: Object.hasOwn(values.items, itemId) ? (values.items[itemId] ?? {}) : {},
  };
}

/** Sums of fractions end a little beside each other. */
const TOLERANCE = 0.01;

/** Whether nothing lies between two items. An empty place between them keeps its room. */
const areNeighbours = (left: Place, right: Place): boolean =>
  Math.abs(left.x + left.width - right.x) < TOLERANCE;

/** Neighbours that are texts make one run; everything else stands for itself. */
function toRuns(places: readonly Place[]): readonly (readonly [Place, ...Place[]])[] {
  const runs: [Place, ...Place[]][] = [];
  for (const place of places) {
    const run = runs.at(-1);
    const last = run?.at(-1);
    if (run && last && isTextType(last.type) && isTextType(place.type) && areNeighbours(last, place))
      run.push(place);
    else runs.push([place]);
  }
  return runs;
}

const MOST_DRAWINGS = 60;
/** Codes and pictures are mostly the same from one print to the next. */
const keepDrawing = keepBy<ItemRenderResult>(MOST_DRAWINGS);

/** A warning about the letters of a drawn item that no font has. */
function findMissingLetters(drawn: XmlElement, location: ItemLocation): readonly Issue[] {
  const texts = findElements(drawn, ({ lettering }) => lettering !== undefined);
  const missing = new Set(texts.flatMap(({ lettering }) => lettering?.missing ?? []));
  if (missing.size === 0) return [];
  return [{ type: WarningType.MissingLetters, details: { location, value: [...missing].join("") } }];
}

function renderRow(
  row: XmlElement,
  values: TemplateValues,
  cache: LabelCache,
  { dpi, deferTextRender = false }: RenderOptions,
): readonly [row: XmlElement, results: readonly ItemRenderResult[]] {
  const { attributes } = row;
  const hAlign =
    attributes.align === "Left" || attributes.align === "Right" ? attributes.align : HorizontalAlign.Center;
  const transforms = parseTransforms(textOf(attributes["data-all-transforms"]));

  const render = ([first, ...others]: readonly [Place, ...Place[]]): ItemRenderResult => {
    const { type, x, height, invertColors, location, data } = first;
    const rowTransforms = x ? [...transforms, translate(x, 0)] : transforms;
    const shared = { rowTransforms, cache, deferTextRender };
    const kind = getItemKind(type);
    if (kind?.draw) {
      const { draw } = kind;
      const place = { data, width: first.width, height, hAlign, invertColors, location, dpi, rowTransforms };
      const drawItem = () => draw({ ...shared, ...place });
      // Not kept if a canvas draws the texts, since those are only in this label's cache.
      return deferTextRender
        ? drawItem()
        : keepDrawing(JSON.stringify([type, place, getFontsVersion()]), drawItem);
    }
    if (!kind?.isText)
      return { warnings: [{ type: WarningType.UnknownItemType, details: { itemType: type, location } }] };
    const { itemId: _, ...containerLocation } = location;
    return renderText({
      ...shared,
      textItems: [first, ...others],
      rowConstraints: {
        hAlign,
        width: others.reduce((sum, { width }) => sum + width, first.width),
        height,
        wrapWords: attributes.wrap === "true",
        invertColors,
        minFontHandling: textOf(attributes["min-font-handling"]) || undefined,
      },
      containerLocation,
    });
  };

  const drawings = new Map<XmlElement, XmlElement | null>();
  let next = 0;
  const places = findElements(row, ({ name }) => name === "item").map((item) => {
    const place = readPlace(item, values, next);
    next = place.x + place.width;
    return place;
  });
  const results = toRuns(places).map((run) => {
    const result = render(run);
    const [{ item, x, location }] = run;
    const { item: drawn, warnings = [] } = result;
    for (const place of run) drawings.set(place.item, null);
    if (!drawn) return result;
    drawings.set(item, x ? element("g", { transform: toTransformText([translate(x, 0)]) }, [drawn]) : drawn);
    return { ...result, warnings: [...warnings, ...findMissingLetters(drawn, location)] };
  });
  const drawn = replaceElements(row, (candidate) => drawings.get(candidate));
  return [values.debug ? drawOutline(drawn, places) : drawn, results];
}

/** Fills the places of a label document. If one item fails, the others are still drawn. */
export function renderLabel(
  document: XmlElement,
  values: TemplateValues,
  options: RenderOptions,
): LabelRenderResult {
  const cache = new LabelCache(values.cache);
  const warnings: Issue[] = [];
  const errors: Issue[] = [];
  const label = replaceElements(document, (candidate) => {
    if (candidate.attributes["gphr-type"] !== "row") return undefined;
    const [row, results] = renderRow(candidate, values, cache, options);
    for (const result of results) {
      warnings.push(...(result.warnings ?? []));
      errors.push(...(result.errors ?? []));
    }
    return row;
  });
  errors.push(...values.errors);
  return { label, warnings, errors, cache };
}
