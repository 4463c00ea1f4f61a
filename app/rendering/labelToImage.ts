/*
 * Turns a label's template and values into a picture for a printer, in timed stages: load the
 * fonts, translate the template, derive the values, render, then rasterize. The margins come off
 * the template first, so everything after works on the printable part alone. A layout of texts
 * saved by an earlier print is reused only if it was made for the same template, size, resolution,
 * fonts and app version. What goes wrong inside the stages is caught and returned beside the
 * timings and the size.
 */
import { APP_VERSION } from "../core/constants";
import { DEFAULT_PRINTER_PADDING_PCT } from "../core/equipment";
import { now } from "../core/time";
import { clock } from "../platform/clock";
import { LabelCache } from "./document/LabelCache";
import { renderLabel } from "./document/renderLabel";
import type { LabelRenderResult } from "./document/results";
import type { ItemSettings, LabelTemplateVars, Margin, TemplateDocument } from "./document/template";
import { getFontsVersion } from "./fonts/fontCache";
import { drawDots } from "./pipeline/drawDots";
import { ensureFonts } from "./pipeline/labelFonts";
import {
  type DrawableLabel,
  type LabelImage,
  type LabelImageRequest,
  type LayoutOrigin,
  type SavedLayout,
  type Stage,
  SupportedRasterizers,
} from "./pipeline/LabelImage";
import { getLabelDocument } from "./pipeline/templates";
import type { TextChunk } from "./text/toTextChunks";
import { deriveTemplateValues } from "./values/deriveTemplateValues";

/**
 * Template data and variables come as JSON text or already parsed. Empty text counts as null,
 * because `JSON.parse` would throw on it. Broken JSON does throw, so call this inside the `try` of
 * `labelToImage`.
 */
const read = (value: unknown): unknown => (typeof value === "string" ? JSON.parse(value || "null") : value);

/** A margin of 0 counts as the usual one, as it does for printers. */
function getPrintMargin({ printMargin }: DrawableLabel["template"]): Margin {
  // `||` and not `??`, so that 0 falls back too: a margin of { top: 0, right: 0.25 } gives the
  // usual one for top, bottom and left and keeps 0.25 for right.
  const marginOf = (side: keyof Margin) => printMargin?.[side] || DEFAULT_PRINTER_PADDING_PCT;
  return {
    top: marginOf("top"),
    right: marginOf("right"),
    bottom: marginOf("bottom"),
    left: marginOf("left"),
  };
}

/** The template for the part of the label that can be printed. */
function getPrintableTemplate(template: DrawableLabel["template"], margin: Margin): TemplateDocument {
  const document = read(template.data) as TemplateDocument | null | undefined;
  if (!document) throw new Error("translateGlyphorTemplate -> missing 'options.template'");
  const { width } = template;
  // A label on continuous paper has no height and is treated as a square: a width of 2 gives a
  // height of 2 before the margins go off.
  const size = {
    width: width - margin.left - margin.right,
    height: (template.height || width) - margin.top - margin.bottom,
  };
  return { ...document, size, glyphorVersion: template.glyphor };
}

/**
 * Drops a layout that was made for anything else: its texts would have a size that is wrong now. One of another version may
 * not even be readable.
 */
const dropForeignLayout = (templateVars: LabelTemplateVars, madeFor: LayoutOrigin): LabelTemplateVars => {
  const cache = templateVars.cache as Partial<SavedLayout> | null | undefined;
  // Each key of `madeFor` has to match by `===`, so its values must be plain strings or numbers.
  // Without a cache each comparison is against undefined, and the layout counts as foreign. A key
  // added to `LayoutOrigin` makes the layouts saved before it foreign as well.
  const isOwn = Object.entries(madeFor).every(([key, value]) => cache?.[key as keyof LayoutOrigin] === value);
  // Only the layout goes; the other variables of the label stay. The copy leaves the caller's
  // object untouched.
  return isOwn ? templateVars : { ...templateVars, cache: null };
};

/** The platform's canvas draws for comparison only. */
async function drawOnCanvas({ label, cache }: LabelRenderResult, paper: Parameters<typeof drawDots>[1]) {
  // Imported here and not at the top, so that the canvas is loaded only when someone asks for it.
  const canvas = await import("./canvas/drawOnCanvas");
  // `renderLabel` left the texts out of the label for this rasterizer, so they have to come from
  // the layout that it put in the cache.
  const texts = cache.getLabelData<readonly TextChunk[]>(LabelCache.Keys.TextLayoutAndContent, []);
  return canvas.drawOnCanvas(label, texts, paper);
}

/** Draws a label for a printer, from its template and its values. It never fails: errors are in `err`. */
export async function labelToImage({
  label,
  renderContext,
  dpi,
  rasterizer = SupportedRasterizers.Inkvel,
  transpose = false,
  debug = false,
  place,
  time = now(),
}: LabelImageRequest): Promise<LabelImage> {
  const { template } = label;
  const printMargin = getPrintMargin(template);
  // Starts with a 0 for each stage, so a print that fails halfway still has a full breakdown.
  const inkvelBreakdown: Record<Stage, number> = {
    loadFonts: 0,
    translateTemplate: 0,
    translateData: 0,
    render: 0,
    optimize: 0,
    rasterize: 0,
  };
  let begun = clock.now();
  // A stage lasts from the end of the one before it, so call this once after each stage and in
  // their order. The `time` in here is a reading of the clock and hides the request's `time`,
  // which is the moment the label is printed for.
  const end = (stage: Stage) => {
    const time = clock.now();
    inkvelBreakdown[stage] = time - begun;
    begun = time;
  };
  // Shared by success and failure. It holds the breakdown itself and no copy, so stages that end
  // later still show up in it.
  const result = {
    size: { width: template.width, height: template.height },
    printMargin,
    inkvelBreakdown,
    rasterizer,
  };
  try {
    await ensureFonts();
    end("loadFonts");
    const document = getPrintableTemplate(template, printMargin);
    const empty = getLabelDocument(document, dpi);
    end("translateTemplate");
    const templateVars = (read(label.templateVars) ?? {}) as LabelTemplateVars;
    const { id: templateId, width: labelWidth, height: labelHeight } = template;
    const fontsVersion = getFontsVersion();
    // Used twice: to check the saved layout and to stamp the new one. If the two differed, no
    // layout would ever be used again.
    const madeFor = { templateId, labelWidth, labelHeight, dpi, fontsVersion, appVersion: APP_VERSION };
    const values = deriveTemplateValues(
      document,
      {
        template: (read(template.templateVars) ?? {}) as Readonly<Record<string, ItemSettings>>,
        label: { ...label, templateVars: dropForeignLayout(templateVars, madeFor) },
        debug,
        place,
        time,
      },
      renderContext,
    );
    end("translateData");
    const isOnCanvas = rasterizer === SupportedRasterizers.Skia;
    const rendered = renderLabel(empty, values, { dpi, deferTextRender: isOnCanvas });
    end("render");
    const { width, height } = empty.attributes as { readonly width: number; readonly height: number };
    const paper = { width, height, transpose };
    // `drawDots` reports when its optimizing is over, which splits its time in two. The canvas has
    // no such step: "optimize" stays 0 and its time counts as "rasterize".
    const { png, warnings } = isOnCanvas
      ? await drawOnCanvas(rendered, paper)
      : await drawDots(rendered.label, paper, () => end("optimize"));
    end("rasterize");
    // `cache` is present only if the layout changed, so a caller needs to save it only when it
    // gets one. Spreading false adds nothing.
    return {
      ...result,
      png,
      inkvelIssues: [...rendered.errors, ...rendered.warnings, ...warnings],
      ...(rendered.cache.isChanged && { cache: { ...rendered.cache.toJS(), ...madeFor } }),
    };
  } catch (error) {
    // Anything may be thrown, so what isn't an `Error` is wrapped to give `err` a message.
    return { ...result, inkvelIssues: [], err: error instanceof Error ? error : new Error(String(error)) };
  }
}
