import { getId } from "../../core/globalId";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import type { LabelPrinting } from "../printing/labelPrinting";
import type { Label } from "../printing/PrintRequest";
import { readOffered } from "./inputs/optionSet";
import { readProducts } from "./products/readProducts";
import {
  type AtPrintTimeState,
  getCustomProduct,
  getProductVariables,
  type Product,
} from "./state/AtPrintTimeState";
import type { AtPrintTimeInput, ChosenOption } from "./state/inputs";

/** Without the layout that prints store beside the label's values. */
const getContents = ({ name, product, templateVars, template }: Label) => [
  name,
  product,
  { ...(templateVars as object | null), cache: null },
  [template.data, template.templateVars, template.requiresAuth, template.media?.id],
];

/** What the products say, by their ids. */
const getFacts = (products: readonly Product[]) =>
  Object.fromEntries(
    products.map((product) => [product.id, [product.isActive, getProductVariables(product)]]),
  );

/** Whether all chosen options are still offered as they were. */
async function areOffered({ value, multiSelectConfig }: AtPrintTimeInput): Promise<boolean> {
  const chosen = multiSelectConfig ? (value as readonly ChosenOption[]) : [];
  if (chosen.length === 0) return true;
  const offered = await readOffered(multiSelectConfig?.optionListId ?? "");
  return chosen.every((option) => offered.some((other) => isDeepEqual(other, option)));
}

/** Whether these labels, their products and the chosen options would still be read as they are in the flow. */
export async function isStillCurrent(
  opened: readonly Label[],
  { labels, products, inputs }: Pick<AtPrintTimeState, "labels" | "products" | "inputs">,
  fetchLabelDetails: LabelPrinting["fetchLabelDetails"],
): Promise<boolean> {
  const custom = getCustomProduct().id;
  const stated = labels
    .flatMap(({ product }) => products[getId(product?.id) ?? ""] ?? [])
    .filter(({ id }) => id !== custom);
  try {
    const [latest, latestProducts, isOffered] = await Promise.all([
      Promise.all(opened.map(fetchLabelDetails)),
      readProducts(stated.map(({ id }) => id)),
      Promise.all(Object.values(inputs).map(areOffered)),
    ]);
    return (
      isOffered.every(Boolean) &&
      isDeepEqual(latest.map(getContents), opened.map(getContents)) &&
      isDeepEqual(getFacts(latestProducts), getFacts(stated))
    );
  } catch {
    // It was withdrawn, or nobody can tell.
    return false;
  }
}
