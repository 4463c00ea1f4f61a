import type { ReactElement } from "react";
import { graphql } from "react-relay";
import { LoginFirst } from "../../../auth/components/LoginFirst";
import { LoginRow } from "../../../auth/components/LoginRow";
import { t } from "../../../core/translator";
import { QueryState, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import type { LockedListsQuery } from "./__generated__/LockedListsQuery.graphql";
import { useVariables } from "./useListInstances";

// While nobody is signed in, lists that are not for everybody are out of sight. People are told that there are some.

const query = graphql`
  query LockedListsQuery($listFilter: ListInstancesFilter, $mode: ModeInput) {
    listInstances(filter: $listFilter, mode: $mode) {
      id
    }
  }
`;

const useLockedLists = () => {
  const { listFilter } = useVariables();
  const result = useLiveQuery<LockedListsQuery>(query, { listFilter: { ...listFilter, isShareAll: false } });
  return { ...result, data: useLatestAnswer(result) };
};

const getText = () => t("You must first log in with your PIN to your lists.");

export const LockedListsRow = () => {
  const { data } = useLockedLists();
  return data?.listInstances?.length ? <LoginRow title={getText()} /> : null;
};

/** Takes the place of `nothing`, which says that there is nothing to do. */
export const LockedListsState = ({ nothing }: { readonly nothing: ReactElement }) => {
  const result = useLockedLists();
  return (
    <QueryState query={result} data={result.data?.listInstances} empty={nothing}>
      {() => <LoginFirst icon="lock-outline" header={getText()} />}
    </QueryState>
  );
};
