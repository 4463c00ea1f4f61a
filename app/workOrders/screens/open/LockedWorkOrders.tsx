/*
 * Tells somebody who isn't signed in that a sign-in would reveal more open work orders. A live
 * query looks for those not shared with all, and one match is enough for the login row.
 */
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { LoginRow } from "../../../auth/components/LoginRow";
import { t } from "../../../core/translator";
import { useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import type { LockedWorkOrdersQuery } from "./__generated__/LockedWorkOrdersQuery.graphql";

const query = graphql`
  query LockedWorkOrdersQuery($filter: WorkOrderInstancesFilter, $mode: ModeInput) {
    workOrderInstances(filter: $filter, mode: $mode) {
      id
    }
  }
`;

/**
 * A function, so that the text is translated when it is drawn and not once on import. The empty
 * state of the open work orders uses it too.
 */
export const getLoginText = () => t("Log in to check for work orders assigned to your role.");

/** Asks for a sign-in while nobody is signed in and work orders are out of sight that are not for everybody. */
export const LockedWorkOrders = ({ searchValue }: { readonly searchValue: string }) => {
  const { isAuthed } = useAuth();
  const filter = { completionStatus: "INCOMPLETE", searchString: searchValue, isShareAll: false } as const;
  const result = useLiveQuery<LockedWorkOrdersQuery>(query, { filter }, { skip: isAuthed });
  const answer = useLatestAnswer(result);
  // No answer, a null list and an empty list all draw nothing.
  return answer?.workOrderInstances?.length ? <LoginRow title={getLoginText()} /> : null;
};
