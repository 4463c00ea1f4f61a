import { getId } from "../../core/globalId";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import type { LabelPrinting } from "../printing/labelPrinting";
import type { Label } from "../printing/PrintRequest";
import { readProducts } from "./products/readProducts";
import {
  type AtPrintTimeState,
  getCustomProduct,
  getProductVariables,
  type Product,
} from "./state/AtPrintTimeState";

/** Without the layout that prints store beside the label's values. */
const getContents = ({ name, product, templateVars, template }: Label) => [
  name,
  product,
  { ...(templateVars as object | null), cache: null },
  [template.data, template.templateVars, template.requiresAuth, template.media?.id],
];

/** What the products say, by their ids. */
const getFacts = (products: readonly Product[]) =>
  Object.fromEntries(products.map((product) => [product.id, getProductVariables(product)]));

/** Whether these labels, and the products that they are for by now, would still be read as they were in the flow. */
export async function isStillCurrent(
  opened: readonly Label[],
  { labels, products }: Pick<AtPrintTimeState, "labels" | "products">,
  fetchLabelDetails: LabelPrinting["fetchLabelDetails"],
): Promise<boolean> {
  const custom = getCustomProduct().id;
  const stated = labels
    .flatMap(({ product }) => products[getId(product?.id) ?? ""] ?? [])
    .filter(({ id }) => id !== custom);
  try {
    const latest = await Promise.all(opened.map(fetchLabelDetails));
    const latestProducts = await readProducts(stated.map(({ id }) => id));
    return (
      isDeepEqual(latest.map(getContents), opened.map(getContents)) &&
      isDeepEqual(getFacts(latestProducts), getFacts(stated))
    );
  } catch {
    // It was withdrawn.
    return false;
  }
}
