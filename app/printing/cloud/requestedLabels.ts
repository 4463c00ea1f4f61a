/*
 * Turns the label ids of a remote request into labels that the print queue can take. One query
 * joins each label with its template and product, and each row is then reshaped, with database ids
 * made global and the label size worked out from the template. The result can be shorter than the
 * list of ids, and the caller compares the two lengths to notice it.
 */
import { toGlobalId } from "../../core/globalId";
import type { Connection } from "../../database";
import { getLabelSize } from "../../peripherals/printers/labelSize";
import { getLabelsWithParsedTemplateVars } from "../queue/getPrintObject";
import type { PrintLabel } from "../queue/PrintObject";

export interface RequestedLabel {
  /** The id in the database, not the global one. */
  readonly labelId: string;
  /**
   * Decides which printer gets the label, as in "2x1".
   */
  readonly labelSize: string;
  readonly label: PrintLabel;
}

/**
 * json_each turns the bound array into rows whose key is the position, which keeps the order and
 * gives an id that is asked for twice two rows. The inner joins drop labels without an active
 * template, while a missing product just leaves its columns null. Of the active templates with the
 * same parentId the last updated one is taken.
 */
const REQUESTED = `
  SELECT label.id AS labelId, label.productName AS name, label.templateVars AS labelVars,
    product.id AS productId, product.name AS productName,
    template.id AS templateId, template.width, template.height, template.template AS data,
    template.glyphorVersion AS glyphor, template.templateVars, template.updateTime AS updateTimestamp,
    template.printMarginTop AS "top", template.printMarginRight AS "right",
    template.printMarginBottom AS bottom, template.printMarginLeft AS "left"
  FROM json_each(?) wanted
  JOIN DateCode label ON label.id = wanted.value AND label.active = 1
  JOIN DateCodeTemplate template ON template.id = (
    SELECT id FROM DateCodeTemplate WHERE parentId = label.parentTemplateId AND active = 1
    ORDER BY updateTime DESC LIMIT 1)
  LEFT JOIN Product product ON product.id = label.productId
  ORDER BY wanted.key`;

type Row = Readonly<Record<string, string | number | null>>;

const toLabel = (row: Row): RequestedLabel => {
  const { templateId, productId, width, height, data, glyphor, templateVars, updateTimestamp } = row;
  const { top, right, bottom, left } = row;
  // Number(null) would be 0, so a missing height is kept as null.
  const size = { width: Number(width), height: height === null ? null : Number(height) };
  const template = {
    id: toGlobalId("LabelTemplate", String(templateId)),
    ...size,
    data: data && JSON.parse(String(data)),
    glyphor,
    templateVars,
    updateTimestamp,
    printMargin: { top, right, bottom, left } as PrintLabel["template"]["printMargin"],
    requiresInput: false,
    requiresAuth: false,
  };
  const label: PrintLabel = {
    id: toGlobalId("Label", String(row.labelId)),
    name: String(row.name ?? ""),
    templateVars: row.labelVars,
    template,
    product: productId
      ? { id: toGlobalId("Product", String(productId)), name: row.productName as string | null }
      : null,
  };
  // The label is passed as a list of one, and is used unparsed if nothing comes back.
  return {
    labelId: String(row.labelId),
    labelSize: getLabelSize(size.width, size.height),
    label: getLabelsWithParsedTemplateVars([label])[0] ?? label,
  };
};

/** In the order in which they were asked for. A label that was withdrawn or has no template is left out. */
export async function readRequestedLabels(
  connection: Pick<Connection, "runQuery">,
  ids: readonly string[],
): Promise<readonly RequestedLabel[]> {
  // The ids go in as a single JSON text, so one placeholder serves for a list of any length. An
  // empty list gives no rows.
  const rows = (await connection.runQuery(REQUESTED, [JSON.stringify(ids)])) as readonly Row[];
  return rows.map(toLabel);
}
