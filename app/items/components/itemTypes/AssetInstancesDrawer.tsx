/*
 * Fetches the assets that match the given people and templates and offers them in a searchable
 * drawer for a single choice. The drawer opens at once, with no options until the query has data;
 * what stands in their place is left to QueryState, which is given the query and its result.
 */
import { graphql } from "react-relay";
import { EmptyState, type PopupProps } from "../../../components";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { NoMatch } from "../../../components/SelectDrawer/NoMatch";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import type { AssetInstancesDrawerQuery } from "./__generated__/AssetInstancesDrawerQuery.graphql";

const assetsQuery = graphql`
  query AssetInstancesDrawerQuery(
    $mode: ModeInput!
    $filter: AssetInstancesFilter
    $sortOrder: OrderAssetInstancesInput!
  ) {
    assetInstances(mode: $mode, filter: $filter, sortOrder: $sortOrder) {
      id
      name
    }
  }
`;

/**
 * Kept outside the component, so each render passes the same object.
 */
const sortOrder = { orderBy: "instanceTitle", orderDirection: "ASC" };

interface Props extends PopupProps<{ readonly value: string }> {
  readonly selected: string | undefined;
  /** Shows only assets that name one of these people. When empty, all. */
  readonly personResultIds: readonly string[];
  /** Shows only assets of these templates. When empty, all. */
  readonly templateIds: readonly string[];
}

/**
 * The rest holds the selected id and the popup's own props, which the select drawer takes over as
 * they are.
 */
export const AssetInstancesDrawer = ({ personResultIds, templateIds, ...rest }: Props) => {
  const query = useLiveQuery<AssetInstancesDrawerQuery>(assetsQuery, {
    filter: { personResultIds, templateIds },
    sortOrder,
  });
  // Stays undefined while there is no data, which is not the same as an empty list. QueryState
  // gets it in that form, whereas the drawer needs an array. An asset without a name is still
  // listed, with an empty label.
  const options = query.data?.assetInstances?.map(({ id, name }) => ({ value: id, label: name ?? "" }));
  return (
    <SingleSelectDrawer
      {...rest}
      title={t("Assets")}
      searchable
      options={options ?? []}
      emptyState={
        <QueryState
          query={query}
          data={options}
          empty={<EmptyState icon="cube-outline" header={t("No assets found")} />}
        >
          {() => <NoMatch />}
        </QueryState>
      }
    />
  );
};
