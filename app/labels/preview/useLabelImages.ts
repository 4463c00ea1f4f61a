import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useMinute } from "../../components/useMinute";
import { logLabels } from "../../core/logging";
import { dbManager } from "../../database";
import { clock } from "../../platform/clock";
import type { PrintLabel } from "../../printing/queue/PrintObject";
import { getLabelRenderContexts } from "../../printing/queue/renderContexts";
import type { PrintPlace } from "../../rendering/document/template";
import { labelToImage } from "../../rendering/labelToImage";
import type { RenderContext } from "../../rendering/values/RenderContext";
import type { PreviewImage } from "./labelBox";

export interface PreviewRequest {
  /** All labels of the print, in a new array whenever something in them has changed. */
  readonly labels: readonly PrintLabel[];
  /** The position of the label to draw. */
  readonly position: number;
  readonly renderContext: RenderContext;
  readonly place?: PrintPlace;
  /** Dots per inch. */
  readonly dpi: number;
  /** Also draws the outlines of the label's parts. */
  readonly debug: boolean;
  /** The libraries that draw the label, each for an image of its own. */
  readonly rasterizers: readonly string[];
}

interface LabelImages {
  readonly labelId: string;
  readonly results: readonly PreviewImage[];
}

/** Milliseconds without a key before the label is drawn, so that typing stays quick. */
const PAUSE = 150;
/** Milliseconds before a loader shows. Most labels are drawn sooner, and nothing flashes. */
const LOADING_DELAY = 300;

async function drawLabel(request: PreviewRequest): Promise<readonly PreviewImage[]> {
  const { labels, position, renderContext, rasterizers, ...options } = request;
  const label = labels[position];
  if (!label) return [];
  try {
    // The same contexts as for the printer, so that people see what will come out.
    const contexts = await getLabelRenderContexts(labels, renderContext, dbManager.connections.read);
    const results: PreviewImage[] = [];
    for (const rasterizer of rasterizers)
      results.push(await labelToImage({ ...options, label, renderContext: contexts[position], rasterizer }));
    return results;
  } catch (error) {
    logLabels.error("PREVIEW_FAILED", error);
    return [{ rasterizer: "", err: error instanceof Error ? error : new Error(String(error)) }];
  }
}

/** The images of a label, drawn again after each entry. Undefined until the first are there. */
export function useLabelImages(request: PreviewRequest): {
  readonly images?: LabelImages;
  readonly isLoading: boolean;
} {
  const { labels, position, renderContext, place, dpi, debug, rasterizers } = request;
  const [images, setImages] = useState<LabelImages>();
  const [isLoading, setIsLoading] = useState(false);
  const [changes, setChanges] = useState(0);
  const minute = useMinute();
  useEffect(() => renderContext.subscribe(() => setChanges((count) => count + 1)), [renderContext]);

  const isFirst = useRef(true);
  const draw = useEffectEvent(() => drawLabel(request));
  useEffect(() => {
    let isWanted = true;
    const start = clock.setTimeout(
      () => {
        isFirst.current = false;
        const labelId = labels[position]?.id ?? "";
        void draw().then((results) => {
          if (!isWanted) return;
          clock.clearTimeout(loading);
          setIsLoading(false);
          setImages({ labelId, results });
        });
      },
      isFirst.current ? 0 : PAUSE,
    );
    const loading = clock.setTimeout(() => setIsLoading(true), LOADING_DELAY);
    return () => {
      isWanted = false;
      clock.clearTimeout(start);
      clock.clearTimeout(loading);
    };
  }, [labels, position, renderContext, changes, minute, place, dpi, debug, rasterizers]);
  return { images, isLoading };
}
