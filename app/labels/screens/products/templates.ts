import { isRecord, type JsonRecord } from "../../../core/records/json";
import { AT_PRINT_TIME_TYPES, ItemType } from "../../../rendering/document/ItemType";

interface StoredTemplate {
  readonly id: string;
  readonly name?: string | null;
  readonly parentId?: string | null;
  /** JSON texts. */
  readonly data?: string | null;
  readonly templateVars?: string | null;
}

export interface ProductTemplate {
  /** Stays when the company edits the template, or the numbers beside it would be lost. */
  readonly id: string;
  readonly name: string;
  /** The option sets from which people choose for these labels. */
  readonly optionSetIds: readonly string[];
}

/** Gives an empty record for damaged text, so that one template doesn't keep the others away. */
const parseRecord = (text: string | null | undefined): JsonRecord => {
  try {
    const value: unknown = JSON.parse(text ?? "{}");
    return isRecord(value) ? value : {};
  } catch {
    return {};
  }
};

/**
 * Items for which a product has no value: people enter them for each label, or they come from a label of the catalogue.
 */
const UNKNOWN_TO_PRODUCTS = new Set<unknown>([
  ...AT_PRINT_TIME_TYPES.filter((type) => type !== ItemType.MultiSelectInput),
  ItemType.TextTag,
  ItemType.Date,
  ItemType.Time,
  ItemType.Duration,
  ItemType.PriceField,
  ItemType.QrCodeField,
  ItemType.SvgField,
  ItemType.InfoLibImageField,
]);

const needsLabel = (data: StoredTemplate["data"]): boolean => {
  const { layout } = parseRecord(data);
  const items = isRecord(layout) && isRecord(layout.items) ? Object.values(layout.items) : [];
  return items.some((item) => isRecord(item) && UNKNOWN_TO_PRODUCTS.has(item.type));
};

const getOptionSetIdsFromTemplate = (templateVars: StoredTemplate["templateVars"]): readonly string[] => [
  ...new Set(
    Object.values(parseRecord(templateVars)).flatMap((settings) =>
      isRecord(settings) && typeof settings.optionListId === "string" && settings.optionListId
        ? [settings.optionListId]
        : [],
    ),
  ),
];

/** The templates that can be printed for many products at once. */
export const getProductTemplates = (templates: readonly StoredTemplate[]): readonly ProductTemplate[] =>
  templates
    .filter(({ data }) => !needsLabel(data))
    .map(({ id, parentId, name, templateVars }) => ({
      id: parentId ?? id,
      name: name ?? "",
      optionSetIds: getOptionSetIdsFromTemplate(templateVars),
    }));
