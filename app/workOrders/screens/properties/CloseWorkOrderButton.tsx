import { StyleSheet } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { Button } from "../../../components";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import type { ItemResultRecord } from "../../../items/components/records/itemResultRecord";
import { getWorkOrderInstanceIdFromPath, WORK_ORDER_INSTANCES } from "../../../items/navigation/paths";
import { settleAnswers } from "../../../items/saving/settleAnswers";
import { useHistory } from "../../../router";
import type { CloseWorkOrderButton_Mutation as Mutation } from "./__generated__/CloseWorkOrderButton_Mutation.graphql";

const closeWorkOrderMutation = graphql`
  mutation CloseWorkOrderButton_Mutation($input: SubmitWorkOrderInstanceInput!) {
    submitWorkOrderInstance(input: $input) {
      workOrderInstance {
        id
        completionTimestamp
      }
    }
  }
`;

interface Props {
  readonly instanceId: string;
  readonly disabled: boolean;
  readonly getItemResults: () => readonly ItemResultRecord[];
}

/** Closes a work order. The payload says that it is completed, so the column drops it at once. */
export const CloseWorkOrderButton = ({ instanceId, disabled, getItemResults }: Props) => {
  const history = useHistory();
  const { ifAuthedPersonDo } = useAuth();
  const { save, isSaving } = useSave(
    async (commit) => {
      // Waits for answers that are being saved, since open items will be marked as not applicable.
      if (!(await settleAnswers(getItemResults))) return;
      await commit<Mutation>({
        mutation: closeWorkOrderMutation,
        variables: { id: instanceId },
        withoutClientMutationId: true,
      });
      if (getWorkOrderInstanceIdFromPath(history.location.pathname) === instanceId)
        history.goUp(WORK_ORDER_INSTANCES);
      SnackbarManager.show(t("Work order closed"));
    },
    { event: "WORK_ORDER_NOT_CLOSED", text: t("The work order was not closed."), log: logLists },
  );
  return (
    <Button
      type="green"
      disabled={disabled}
      loading={isSaving}
      onPress={() => ifAuthedPersonDo(save)}
      style={styles.button}
    >
      {t("Close work order")}
    </Button>
  );
};

const styles = StyleSheet.create({ button: { margin: 16 } });
