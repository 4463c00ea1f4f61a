import { useMemo, useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useLiveQuery, useReadAgain } from "../../../graphql/client";
import { selectDisplayListInstanceIds } from "../../../items/state/lists";
import { useLocation } from "../../../router";
import { parseQuery } from "../../../router/queryString";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { selectDeviceListsSettings } from "../../../state/settings/selectors";
import { isViewingPredefinedListsHistory } from "../../components/categories";
import { useContentLanguages } from "../../components/useContentLanguages";
import type { ListInstancesContainerQuery } from "./__generated__/ListInstancesContainerQuery.graphql";
import { mapPropsToVars } from "./listInstancesVariables";
import { useUnsentListIds } from "./useUnsentListIds";

const query = graphql`
  query ListInstancesContainerQuery(
    $listFilter: ListInstancesFilter
    $listSortOrder: OrderListInstancesInput
    $mode: ModeInput
    $languageCodes: [String!]
  ) {
    listInstances(filter: $listFilter, sortOrder: $listSortOrder, mode: $mode) {
      id
      deadlineTimestamp
      completionTimestamp
      instanceTitle
      workflowInstance {
        id
      }
      ...ListInstanceRow_listInstance
    }
  }
`;

/** Seconds. */
export const CHECK_INTERVAL = 30;

type Lists = NonNullable<ListInstancesContainerQuery["response"]["listInstances"]>;
export type ListedInstance = Lists[number] & { readonly hasNamesakes?: boolean };

export const useVariables = () => {
  const { pathname, search } = useLocation();
  return mapPropsToVars({
    ...useSelector(selectDeviceListsSettings),
    pathname,
    search,
    isSignedIn: useSelector(selectAuthedPersonId) !== undefined,
    displayListInstanceIds: useSelector(selectDisplayListInstanceIds),
  });
};

/** The lists in the column of this route. Those of past days come from the server. */
export const useListInstances = () => {
  const { search } = useLocation();
  const params = parseQuery(search);
  const isHistory = isViewingPredefinedListsHistory(params);
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  const languageCodes = useContentLanguages();
  const variables = useVariables();
  const result = useLiveQuery<ListInstancesContainerQuery>(
    query,
    { ...variables, languageCodes },
    {
      online: isHistory,
      tables: ["ListInstance", "ItemResult", "ListTemplate"],
      skip: isHistory && !isSignedIn,
    },
  );
  // The checks of processes come and go with the time; those of other columns are found in the background.
  useReadAgain(result, params.workflowId === undefined ? null : CHECK_INTERVAL);
  // Also reads lists with unsent changes from the device: both answers share one record store, and the device's newer
  // values replace the server's there.
  const unsentIds = useUnsentListIds(isHistory ? result.data : null);
  useLiveQuery<ListInstancesContainerQuery>(
    query,
    { ...variables, listFilter: { ...variables.listFilter, listInstances: unsentIds }, languageCodes },
    { skip: unsentIds.length === 0 },
  );

  // After a change of the variables the column keeps its lists until the new answer comes.
  const answer = result.data?.listInstances ?? null;
  const [latest, setLatest] = useState<{ readonly search: string; readonly lists: Lists | null }>({
    search,
    lists: answer,
  });
  if (latest.search !== search || (answer !== null && answer !== latest.lists))
    setLatest({ search, lists: answer });
  const known = answer ?? (result.loading && latest.search === search ? latest.lists : null);
  // A submitted list leaves the column at once, before the query has run again.
  const lists = useMemo(
    () => (isHistory ? known : (known?.filter(({ completionTimestamp }) => !completionTimestamp) ?? null)),
    [known, isHistory],
  );
  return { ...result, lists, isHistory };
};
