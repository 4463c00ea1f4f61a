/*
 * Supplies the function that deletes one work order on the server and then leaves its screen. The
 * save wrapper gets the login check, the failure text and the log, so callers just await the
 * returned function.
 */
import { graphql } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { logLists } from "../../core/logging";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client";
import { getWorkOrderInstanceIdFromPath, WORK_ORDER_INSTANCES } from "../../items/navigation/paths";
import { useHistory } from "../../router";
import type { WorkOrderBottomSheet_deleteWorkOrder_Mutation as Mutation } from "./__generated__/WorkOrderBottomSheet_deleteWorkOrder_Mutation.graphql";

/**
 * Asks for id together with isActive, because Relay uses the id to find the stored record that it
 * updates.
 */
const mutation = graphql`
  mutation WorkOrderBottomSheet_deleteWorkOrder_Mutation($input: DeleteWorkOrderInstancesInput!) {
    deleteWorkOrderInstances(input: $input) {
      workOrderInstances {
        id
        isActive
      }
    }
  }
`;

/** Deletes a work order and closes it. The payload says that it is inactive, so the column drops it at once. */
export const useDeleteWorkOrder = (instanceId: string) => {
  const history = useHistory();
  const { ensureLoginAsync } = useAuth();
  const { save } = useSave(
    async (commit) => {
      await commit<Mutation>({
        mutation,
        variables: { workOrderInstanceIds: [instanceId] },
        withoutClientMutationId: true,
      });
      // Comes after the awaited commit, so a commit that throws leaves the work order open. The
      // path is read at this moment and not before the request: somebody who has opened another
      // work order meanwhile stays there.
      if (getWorkOrderInstanceIdFromPath(history.location.pathname) === instanceId)
        history.goUp(WORK_ORDER_INSTANCES);
    },
    {
      ensure: ensureLoginAsync,
      event: "WORK_ORDER_NOT_DELETED",
      text: t("The work order was not deleted."),
      log: logLists,
    },
  );
  return save;
};
