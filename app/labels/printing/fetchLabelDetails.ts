import { UTILITY_LABELS_SIZE } from "../../core/equipment";
import { getId, toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { getFullPath } from "../../database/paths";
import type { Label } from "./PrintRequest";

/** A label as screens have it, without its template's contents. */
export interface LabelKey extends Omit<Label, "template" | "templateVars"> {
  readonly template: Omit<Label["template"], "width"> & { readonly width?: number | null };
}

/**
 * Reads the label, its template and settings as they are now, since a screen may have shown it for hours. Fails if the label
 * or its template was withdrawn.
 */
export async function fetchLabelDetails<Key extends LabelKey>(label: Key, locationId: string) {
  const { read } = dbManager.connections;
  const [labels, templates, products] = read.getRepositories("DateCode", "DateCodeTemplate", "Product");
  const { parentTemplateId, productId, backgroundUri, ...latest } = await labels.getLatestDetails(
    getId(label.id) ?? "",
  );
  const [{ template: data, ...template }, [product]] = await Promise.all([
    templates.getLatestDetails(parentTemplateId ?? ""),
    products.find({ where: { id: productId ?? "" }, select: ["id", "name"] }),
  ]);
  const background = backgroundUri ?? template.backgroundUri;
  return {
    ...label,
    ...latest,
    product: product && { id: toGlobalId("Product", product.id), name: product.name },
    template: {
      ...label.template,
      ...template,
      id: toGlobalId("LabelTemplate", template.id),
      data,
      // Templates without a size take that of the paper.
      width: template.width ?? UTILITY_LABELS_SIZE,
      backgroundUri: background ? getFullPath(background, locationId) : undefined,
    },
  };
}
