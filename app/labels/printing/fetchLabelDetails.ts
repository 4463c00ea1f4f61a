import { UTILITY_LABELS_SIZE } from "../../core/equipment";
import { getId } from "../../core/globalId";
import { dbManager } from "../../database";
import { getFullPath } from "../../database/paths";
import type { Label } from "./PrintRequest";

/** A label as screens have it, without its template's contents. */
export interface LabelKey extends Omit<Label, "template" | "templateVars"> {
  readonly template: Omit<Label["template"], "width"> & { readonly width?: number | null };
}

/** Reads the label's template and settings as they are now. Fails if the label is gone. */
export async function fetchLabelDetails<Key extends LabelKey>(label: Key, locationId: string) {
  const [labels, templates] = dbManager.connections.read.getRepositories("DateCode", "DateCodeTemplate");
  const [{ templateVars, backgroundUri }, template] = await Promise.all([
    labels.getLatestDetails(getId(label.id) ?? ""),
    templates.getLatestDetails(getId(label.template.id) ?? ""),
  ]);
  const background = backgroundUri ?? template.backgroundUri;
  return {
    ...label,
    templateVars: templateVars,
    template: {
      ...label.template,
      data: template.template,
      templateVars: template.templateVars,
      // Templates without a size take that of the paper.
      width: template.width ?? UTILITY_LABELS_SIZE,
      height: template.height,
      printMargin: template.printMargin,
      backgroundUri: background ? getFullPath(background, locationId) : undefined,
    },
  };
}
