import { useState } from "react";
import { useDispatch } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import { Button, type PopupProps, Text } from "../../components";
import { Modal } from "../../components/Modal";
import { logLists } from "../../core/logging";
import { t } from "../../core/translator";
import { types } from "../../listEngine/constants";
import { refreshListInstancesDisplay } from "../state/lists";
import { useListValidation } from "./useListValidation";
import { useListMutations } from "./withListMutations";

interface Props extends PopupProps {
  readonly listInstanceId: string;
  readonly goToListInstance: (listInstanceId: string) => void;
}

/**
 * Shown instead of saving an answer on which items depend that somebody has completed. The way on is a new attempt of
 * the list.
 */
export const ConditionalDisplayModalContainer = ({
  listInstanceId,
  goToListInstance,
  open,
  cancel,
  complete,
}: Props) => {
  const dispatch = useDispatch();
  const { ensureLoginAsync } = useAuth();
  const { makeCommitter } = useListMutations();
  const { errorOnCreatingListInstance } = useListValidation();
  const [isStarting, setIsStarting] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);

  const startOver = async () => {
    logLists("CONDITIONAL_DISPLAY_TRIGGERED_LIST_RETRY");
    if (!(await ensureLoginAsync())) return;
    setIsStarting(true);
    setHasFailed(false);
    makeCommitter({
      type: types.RETRY_LIST_INSTANCE,
      payload: { listInstanceId },
      onCompleted: ({ retryListInstance }) => {
        dispatch(refreshListInstancesDisplay());
        if (retryListInstance?.listInstance) goToListInstance(retryListInstance.listInstance.id);
        complete();
      },
      onError: (error) => {
        setIsStarting(false);
        void errorOnCreatingListInstance(error).then((isExplained) => setHasFailed(!isExplained));
      },
    });
  };
  return (
    <ConditionalDisplayCheckModal
      visible={open}
      isStarting={isStarting}
      hasFailed={hasFailed}
      onClose={cancel}
      onStartOver={() => void startOver()}
    />
  );
};

interface CheckProps {
  readonly visible: boolean;
  readonly isStarting: boolean;
  readonly hasFailed: boolean;
  readonly onClose: () => void;
  readonly onStartOver: () => void;
}

const ConditionalDisplayCheckModal = ({
  visible,
  isStarting,
  hasFailed,
  onClose,
  onStartOver,
}: CheckProps) => (
  <Modal visible={visible} onDismiss={onClose}>
    <Modal.Header title={t("Cannot change this item")} onClosePress={onClose} />
    <Modal.Content>
      <Text>
        {t(
          "This item cannot be changed after it, or one of the items it controls, has been completed. Do you wish to clear this list and start over?",
        )}
      </Text>
      {hasFailed && <Text role="alert">{t("The list could not be started over. Please try again.")}</Text>}
    </Modal.Content>
    <Modal.Footer>
      <Button asLink onPress={onClose}>
        {t("Cancel").toLocaleUpperCase()}
      </Button>
      <Button loading={isStarting} disabled={isStarting} onPress={onStartOver}>
        {t("Start Over").toLocaleUpperCase()}
      </Button>
    </Modal.Footer>
  </Modal>
);
