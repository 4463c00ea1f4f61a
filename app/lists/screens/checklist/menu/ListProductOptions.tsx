import { graphql } from "react-relay";
import type { PopupProps } from "../../../../components";
import { SingleSelectDrawer } from "../../../../components/SelectDrawer";
import { t } from "../../../../core/translator";
import { QueryState, useLiveQuery } from "../../../../graphql/client";
import type { ListProductOptionsQuery } from "./__generated__/ListProductOptionsQuery.graphql";

const query = graphql`
  query ListProductOptionsQuery($mode: ModeInput!, $sortOrder: OrderProductsInput!, $filter: ProductsFilter) {
    products(mode: $mode, sortOrder: $sortOrder, filter: $filter) {
      id
      name
    }
  }
`;

interface Props extends PopupProps<{ readonly value: string }> {
  /** Shows only products for this process. */
  readonly workflowParentId?: string;
}

export const ListProductOptions = ({ workflowParentId, ...popup }: Props) => {
  const answer = useLiveQuery<ListProductOptionsQuery>(query, {
    sortOrder: { orderBy: "name", orderDirection: "ASC" },
    filter: { isActive: true, ...(workflowParentId && { workflowParentIds: [workflowParentId] }) },
  });
  const products = answer.data?.products;
  return (
    <SingleSelectDrawer
      {...popup}
      title={t("Select a product")}
      options={(products ?? []).map(({ id, name }) => ({ value: id, label: name ?? "" }))}
      emptyState={
        <QueryState
          query={answer}
          data={products}
          failed={t("The products could not be read")}
          empty={t("There are no products yet.")}
        />
      }
    />
  );
};
