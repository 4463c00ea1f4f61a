/*
 * Loads products by their ids through one Relay query and hands the list back as the server gave
 * it.
 */
import { graphql } from "react-relay";
import { executeGraphQL } from "../../../graphql/execution/executeGraphQL";
import type { Product } from "../state/AtPrintTimeState";
import type { readProductsQuery } from "./__generated__/readProductsQuery.graphql";

const productsQuery = graphql`
  query readProductsQuery($mode: ModeInput, $filter: ProductsFilter) {
    products(mode: $mode, filter: $filter) {
      id
      name
      isActive
      productVariables {
        id
        key
        value
      }
    }
  }
`;

/** Reads products with all their variables. Takes global ids. */
export async function readProducts(productIds: readonly string[]): Promise<readonly Product[]> {
  // Without ids there is nothing to ask for, so no request is made.
  if (productIds.length === 0) return [];
  const { data, errors } = await executeGraphQL<readProductsQuery>(productsQuery, { filter: { productIds } });
  // Errors count only when the list itself is missing. Then the first one's message is passed on.
  if (!data?.products) throw new Error(errors?.[0]?.message ?? "The products could not be read");
  return data.products;
}
