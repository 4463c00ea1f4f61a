import { useEffect, useEffectEvent } from "react";
import { StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import { Button, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";
import {
  selectIsAssignmentLocked,
  selectIsLockModalOpen,
  toggleLockedAssignment,
  toggleLockModal,
} from "../../items/state/lists";

/** Asks before assignments begin, or cease, to hold for coming lists too. */
export const LockModal = () => {
  const dispatch = useDispatch();
  const isOpen = useSelector(selectIsLockModalOpen);
  const isLocked = useSelector(selectIsAssignmentLocked);
  const { authedPersonId } = useAuth();
  const close = () => dispatch(toggleLockModal());

  const onSignedOut = useEffectEvent(() => {
    if (isOpen) close();
  });
  useEffect(() => {
    if (!authedPersonId) onSignedOut();
  }, [authedPersonId]);

  const [title, effect] = isLocked
    ? [
        t("Switching to TEMPORARY assignment state."),
        t("Assignments you make now will only apply to this instance of the list"),
      ]
    : [
        t("Switching to PERMANENT assignment state."),
        t("Assignments you make now will apply to all non-scheduled lists where this item is used."),
      ];
  return (
    <DialogBox open={isOpen} close={close} title={t("Switch Assignment Mode")}>
      <DialogBox.Content>
        <Text variant="subtitle1" style={styles.line}>
          {title}
        </Text>
        <Text variant="subtitle1" style={styles.line}>
          {effect}
        </Text>
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink onPress={close}>
          {t("Cancel")}
        </Button>
        <Button onPress={() => dispatch(toggleLockedAssignment())}>{t("Yes")}</Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

const styles = StyleSheet.create({ line: { textAlign: "center" } });
