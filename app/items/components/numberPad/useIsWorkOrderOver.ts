import { graphql } from "react-relay";
import { useLiveQuery } from "../../../graphql/client";
import type { useIsWorkOrderOverQuery } from "./__generated__/useIsWorkOrderOverQuery.graphql";

const query = graphql`
  query useIsWorkOrderOverQuery($id: ID!, $mode: ModeInput) {
    workOrderInstance(id: $id, mode: $mode) {
      id
      isActive
      completionTimestamp
    }
  }
`;

/**
 * Whether another device has closed or deleted the work order. Pop-ups ask this, since they stay when its screen has gone.
 */
export const useIsWorkOrderOver = (id: string, skip = false): boolean => {
  const { data } = useLiveQuery<useIsWorkOrderOverQuery>(query, { id }, { skip });
  if (!data) return false;
  const order = data.workOrderInstance;
  return !order || order.isActive === false || Boolean(order.completionTimestamp);
};
