import { UTILITY_LABELS_SIZE } from "../../../core/equipment";
import { getId, toGlobalId } from "../../../core/globalId";
import { logLabels } from "../../../core/logging";
import { isRecord } from "../../../core/records/json";
import type { Connection } from "../../../database";
import { PRODUCTS_GRID_LABEL } from "../../../printing/queue/printRecords";
import { PRODUCT_NAME_KEY, RenderContext } from "../../../rendering/values/RenderContext";
import type { LabelPrinting } from "../../printing/labelPrinting";
import type { PrintRequest } from "../../printing/PrintRequest";

/** The beginning of fields for the option chosen from an option set. The set's id follows. */
export const OPTION_SET_PREFIX = "optionSet_";
/** The beginning of fields for a product's variables. */
export const VARIABLE_PREFIX = "variable_";

/** A product with the template and the number of its labels. */
export interface PrintRow {
  readonly id: string;
  readonly name: string;
  /** A global id. */
  readonly labelTemplate: string;
  readonly quantity: number;
  readonly [field: string]: unknown;
}

interface Option {
  readonly id: string;
  readonly value?: string | null;
}
/** By the ids of the sets. */
type OptionSets = ReadonlyMap<string, readonly Option[]>;

/** The fields that begin with a prefix, named by what follows it. */
const getFields = (row: PrintRow, prefix: string): readonly (readonly [string, unknown])[] =>
  Object.entries(row).flatMap(([field, value]) =>
    field.startsWith(prefix) ? [[field.slice(prefix.length), value] as const] : [],
  );

/**
 * Puts the chosen options into the template's settings, in place of stored ones. Without a choice the label has none,
 * which is no error.
 */
function getTemplateVarsForOptionSets(
  row: PrintRow,
  templateVars: Readonly<Record<string, unknown>>,
  optionSets: OptionSets,
): Readonly<Record<string, unknown>> {
  const chosen = new Map(
    getFields(row, OPTION_SET_PREFIX).flatMap(([setId, optionId]) => {
      const option = optionSets.get(setId)?.find(({ id }) => id === optionId);
      return option ? [[setId, option.value]] : [];
    }),
  );
  return Object.fromEntries(
    Object.entries(templateVars).map(([id, settings]) => {
      if (!isRecord(settings) || typeof settings.optionListId !== "string") return [id, settings];
      const { optionListId, input = [] } = settings;
      return [id, { ...settings, input: chosen.has(optionListId) ? [chosen.get(optionListId)] : input }];
    }),
  );
}

async function createRequest(
  row: PrintRow,
  optionSets: OptionSets,
  connection: Connection,
): Promise<PrintRequest> {
  const { id, name, labelTemplate, quantity } = row;
  const details = await connection
    .getRepository("DateCodeTemplate")
    .getLatestDetails(getId(labelTemplate) ?? "");
  return {
    labels: [
      {
        id: PRODUCTS_GRID_LABEL,
        name,
        template: {
          id: toGlobalId("LabelTemplate", details.id),
          data: details.template,
          templateVars: getTemplateVarsForOptionSets(row, details.templateVars ?? {}, optionSets),
          width: details.width ?? UTILITY_LABELS_SIZE,
          height: details.height,
          printMargin: details.printMargin,
          requiresAuth: details.requiresAuth,
          media: details.media,
        },
        templateVars: {},
        product: { id, name },
      },
    ],
    count: quantity,
    source: "products-grid",
    renderContext: new RenderContext([...getFields(row, VARIABLE_PREFIX), [PRODUCT_NAME_KEY, name]]),
  };
}

/**
 * Prints one product after another, and tells which were accepted. When people have been told why a template can't be
 * printed, it isn't tried for other products. Gives true if some products could not even be tried.
 */
export async function printProducts(
  rows: readonly PrintRow[],
  optionSets: OptionSets,
  connection: Connection,
  { printLabels }: Pick<LabelPrinting, "printLabels">,
  onPrinted: (row: PrintRow) => void,
): Promise<boolean> {
  const refused = new Set<string>();
  let hasFailed = false;
  for (const row of rows) {
    if (refused.has(row.labelTemplate)) continue;
    try {
      if (await printLabels(await createRequest(row, optionSets, connection))) onPrinted(row);
      else refused.add(row.labelTemplate);
    } catch (error) {
      hasFailed = true;
      logLabels.error("BULK_PRINT_ERROR", error);
    }
  }
  return hasFailed;
}
