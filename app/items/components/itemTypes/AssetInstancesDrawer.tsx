import { graphql } from "react-relay";
import { EmptyState, ErrorState, Loader, type PopupProps } from "../../../components";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { t } from "../../../core/translator";
import { useLiveQuery } from "../../../graphql/client";
import type { AssetInstancesDrawerQuery } from "./__generated__/AssetInstancesDrawerQuery.graphql";

const query = graphql`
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

const sortOrder = { orderBy: "instanceTitle", orderDirection: "ASC" };

interface Props extends PopupProps<{ readonly value: string }> {
  readonly selected: string | undefined;
  /** Only assets that name one of these people; all for none. */
  readonly personResultIds: readonly string[];
  /** Only assets of these templates; all for none. */
  readonly templateIds: readonly string[];
}

export const AssetInstancesDrawer = ({ personResultIds, templateIds, ...rest }: Props) => {
  const { data, loading, error, retry } = useLiveQuery<AssetInstancesDrawerQuery>(query, {
    filter: { personResultIds, templateIds },
    sortOrder,
  });
  const options = (data?.assetInstances ?? []).map(({ id, name }) => ({ value: id, label: name ?? "" }));
  const getEmptyState = () => {
    if (loading) return <Loader />;
    if (error) return <ErrorState onRetry={retry} />;
    return options.length === 0 ? (
      <EmptyState icon="cube-outline" header={t("No assets found")} />
    ) : undefined;
  };
  return (
    <SingleSelectDrawer
      {...rest}
      title={t("Assets")}
      searchable
      options={options}
      emptyState={getEmptyState()}
    />
  );
};
