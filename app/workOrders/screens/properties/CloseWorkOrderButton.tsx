/*
 * Draws the button that closes a work order and sends the mutation behind it. A press needs a
 * signed-in person, then saves the answers that are still pending, and asks whether the work is
 * done if items are left open. Only when both steps succeed is the work order submitted, the
 * screen left and a message shown. The caller decides whether the button can be pressed and
 * whether the question is needed.
 */
import { StyleSheet } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { Button, type PopupProps, Text, usePromisePortal } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import type { ItemResultRecord } from "../../../items/components/records/itemResultRecord";
import { getWorkOrderInstanceIdFromPath, WORK_ORDER_INSTANCES } from "../../../items/navigation/paths";
import { saveAllAnswers } from "../../../items/saving/saveAllAnswers";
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

/** Whoever has only reported something presses on without reading, so the main button leaves the work order open. */
const ClosingQuestion = ({ cancel, complete }: PopupProps) => (
  <DialogBox title={t("Close work order")} close={cancel}>
    <DialogBox.Content>
      <Text>{t("Is the work done?")}</Text>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={() => complete()}>
        {t("Yes")}
      </Button>
      <Button onPress={cancel}>{t("No")}</Button>
    </DialogBox.Footer>
  </DialogBox>
);

interface Props {
  readonly instanceId: string;
  /**
   * Set by the caller while a required item is open. An open item that isn't required leaves the
   * button enabled and makes isDone false, which leads to the question.
   */
  readonly disabled: boolean;
  /** Nothing is left to answer. */
  readonly isDone: boolean;
  /**
   * A function and not a list, so that saving reads the items as they are at that moment, not as
   * they were when the button was drawn.
   */
  readonly getItemResults: () => readonly ItemResultRecord[];
}

/** Closes a work order. The payload says that it is completed, so the column drops it at once. */
export const CloseWorkOrderButton = ({ instanceId, disabled, isDone, getItemResults }: Props) => {
  const history = useHistory();
  const { ifAuthedPersonDo } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  // The check runs from left to right: if an answer can't be saved, nobody is asked and nothing is
  // sent. With isDone false, pressing "No" sets cancelled to true, so the check gives false and
  // the work order stays open.
  const { save, isSaving } = useSave(
    async (commit) => {
      await commit<Mutation>({
        mutation: closeWorkOrderMutation,
        variables: { id: instanceId },
        withoutClientMutationId: true,
      });
      // The mutation takes time, and the person may have opened another page meanwhile. Only
      // whoever still looks at this work order is taken up to the column.
      if (getWorkOrderInstanceIdFromPath(history.location.pathname) === instanceId)
        history.goUp(WORK_ORDER_INSTANCES);
      SnackbarManager.show(t("Work order closed"));
    },
    {
      // Waits for answers that are being saved, since open items will be marked as not applicable.
      ensure: async () =>
        (await saveAllAnswers(getItemResults)) &&
        (isDone || !(await showPortalAsync(ClosingQuestion)).cancelled),
      event: "WORK_ORDER_NOT_CLOSED",
      text: t("The work order was not closed."),
      log: logLists,
    },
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
