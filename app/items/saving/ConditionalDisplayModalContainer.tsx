/*
 * Explains why an answer stays as it was and offers to begin the list again. Cancelling only
 * closes the dialog, while starting over sends the mutation, refreshes the displayed lists, opens
 * the new instance and then completes the dialog. The caller can replace how the new list is
 * opened.
 */
import { useDispatch } from "react-redux";
import { graphql } from "relay-runtime";
import { useAuth } from "../../auth/components/AuthProvider";
import { Button, type PopupProps, Text } from "../../components";
import { Modal } from "../../components/Modal";
import { logLists } from "../../core/logging";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client";
import { useGoToListInstance } from "../navigation/openList";
import { refreshListInstancesDisplay } from "../state/lists";
import type { withListMutations_retry_Mutation as Mutation } from "./__generated__/withListMutations_retry_Mutation.graphql";
import { useListValidation } from "./useListValidation";

/**
 * Asks for the id alone, which is all that is needed to open the new instance.
 */
const retryListInstanceMutation = graphql`
  mutation withListMutations_retry_Mutation($input: RetryListInstanceInput!) {
    retryListInstance(input: $input) {
      listInstance {
        id
      }
    }
  }
`;

interface Props extends PopupProps {
  readonly listInstanceId: string;
  /** Names the item to people who have gone on since. */
  readonly itemText?: string;
  /** By default the list is opened as elsewhere in the lists. */
  readonly goToListInstance?: (listInstanceId: string) => void;
}

/**
 * Shown when somebody changes an answer on which completed items depend. It isn't saved; a new attempt at the list can
 * be started instead.
 */
export const ConditionalDisplayModalContainer = ({
  listInstanceId,
  itemText,
  goToListInstance: openElsewhere,
  open,
  cancel,
  complete,
}: Props) => {
  const dispatch = useDispatch();
  // Called even when the caller brings its own way of opening, because hooks must run on every
  // render in the same order.
  const openHere = useGoToListInstance();
  const goToListInstance = openElsewhere ?? openHere;
  const { ensureLoginAsync } = useAuth();
  const { errorOnCreatingListInstance } = useListValidation();
  const { save: startOver, isSaving } = useSave(
    async (commit) => {
      // The steps below wait for this commit. If it throws, none of them runs: nothing is
      // refreshed or opened, and the dialog isn't completed.
      const { payload } = await commit<Mutation>({
        mutation: retryListInstanceMutation,
        variables: { listInstanceId },
      });
      dispatch(refreshListInstancesDisplay());
      // Without an instance in the answer there is nowhere to go, yet the dialog is still
      // completed.
      if (payload.listInstance) goToListInstance(payload.listInstance.id);
      complete();
    },
    {
      ensure: ensureLoginAsync,
      event: "LIST_NOT_STARTED_OVER",
      // When errorOnCreatingListInstance accepts the error, no general text is given; other errors
      // get the sentence here.
      text: (error) => (errorOnCreatingListInstance(error) ? null : t("The list could not be started over.")),
      log: logLists,
    },
  );
  // Logs the press before the outcome is known, so failed attempts are counted too. The button is
  // disabled while saving, which keeps a second press from starting another list.
  const handlePress = () => {
    logLists("CONDITIONAL_DISPLAY_TRIGGERED_LIST_RETRY");
    void startOver();
  };
  return (
    <Modal visible={open} onDismiss={cancel}>
      <Modal.Header title={t("Cannot change this item")} onClosePress={cancel} />
      <Modal.Content>
        {itemText && <Text variant="question">{itemText}</Text>}
        <Text>
          {t(
            "This item cannot be changed after it, or one of the items it controls, has been completed. Do you wish to clear this list and start over?",
          )}
        </Text>
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel").toUpperCase()}
        </Button>
        <Button loading={isSaving} disabled={isSaving} onPress={handlePress}>
          {t("Start Over").toUpperCase()}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};
