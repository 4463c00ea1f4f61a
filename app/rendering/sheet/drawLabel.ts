/*
 * Draws a described label: `buildLabel` makes the template, and the same object goes to both the
 * render context and `labelToImage`. `getFileName` turns runs of other characters into one dash,
 * so "upc, small" would become "upc-small.png".
 */
import { labelToImage } from "../labelToImage";
import type { LabelImage } from "../pipeline/LabelImage";
import { RenderContext } from "../values/RenderContext";
import { buildLabel, type SheetLabel } from "./buildLabel";

/**
 * Company and location share one address, and everything here is fixed, so that repeated drawings
 * get the same words.
 */
const address = { streetAddress: "118 Wharf Street", city: "Port Harbour", state: "ME", zip: "04101" };
const place = {
  company: { id: "c", name: "Harborside Kitchens", phoneNumber: "555 0100", ...address },
  location: { id: "l", name: "Wharf", phoneNumber: "555 0101", ...address },
  employee: "Maria Alvarez",
};

export function drawLabel(spec: SheetLabel): Promise<LabelImage> {
  const label = buildLabel(spec);
  const renderContext = new RenderContext(spec.variables, [label]);
  return labelToImage({ label, renderContext, dpi: spec.dpi ?? 203, place });
}

/** The file of the picture that a label is compared with. */
export const getFileName = (name: string): string => `${name.replace(/\W+/g, "-")}.png`;
