import { getId } from "../../core/globalId";
import type { Connection } from "../../database";
import { findPriceSettings } from "../../rendering/values/price";
import { RenderContext, type Variable } from "../../rendering/values/RenderContext";
import type { PrintLabel } from "./PrintObject";

async function readVariables(
  productIds: readonly string[],
  connection: Connection,
): Promise<ReadonlyMap<string, readonly Variable[]>> {
  if (productIds.length === 0) return new Map();
  const rows = await connection.getRepository("ProductVariable").find({
    where: { productId: { in: productIds }, active: 1 },
    select: ["productId", "key", "value"],
  });
  return new Map(
    productIds.map((id) => [
      id,
      rows.filter(({ productId }) => productId === id).map(({ key, value }) => ({ key: key ?? "", value })),
    ]),
  );
}

/**
 * The variables of each label: those of its product, replaced by entries for the print and for the label. The price is
 * the label's own, or else that of the print. Previews use this too, so that they show what will be printed.
 */
export async function getLabelRenderContexts(
  labels: readonly PrintLabel[],
  entered: RenderContext | undefined,
  connection: Connection,
): Promise<readonly RenderContext[]> {
  const productOf = ({ product }: PrintLabel) => getId(product?.id) ?? "";
  const productIds = [...new Set(labels.map(productOf).filter(Boolean))];
  const variables = await readVariables(productIds, connection);
  const over = Object.entries(entered?.parser.variables ?? {}).map(([key, value]) => ({ key, value }));
  return labels.map((label) => {
    const priced = findPriceSettings([label]) ? [label] : labels;
    const own = variables.get(productOf(label)) ?? [];
    return new RenderContext([...own, ...(entered?.ofLabels.get(label.id) ?? over)], priced);
  });
}
