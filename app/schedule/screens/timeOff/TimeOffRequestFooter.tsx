/*
 * Draws the row of buttons under a time off request and reports presses through callbacks, without
 * any state of its own. The owner keeps the mode and passes it in as flags; a press asks it to
 * submit, to delete or to change the mode. The component first settles whether there is anything
 * to press, then getButtons picks one set of buttons for the mode, and the frame is drawn around
 * them.
 */
import { StyleSheet } from "react-native";
import { typography, useAppTheme } from "../../../components";
import { GradientEdgeView } from "../../../components/GradientEdgeView";
import { PromoButton } from "../../../components/PromoButton";
import { t } from "../../../core/translator";

interface Props {
  readonly isCreatingNewRequest: boolean;
  readonly isEditMode: boolean;
  readonly isDeleteMode: boolean;
  readonly isDenied: boolean;
  /** The time off is over. */
  readonly isExpired: boolean;
  readonly isSubmitting: boolean;
  readonly onSubmit: () => void;
  readonly onDelete: () => void;
  readonly onEditMode: () => void;
  readonly onDeleteMode: () => void;
}

/** The buttons for what people came to do with the request: send, change or delete it. */
export const TimeOffRequestFooter = ({
  isCreatingNewRequest,
  isEditMode,
  isDeleteMode,
  isDenied,
  isExpired,
  isSubmitting,
  onSubmit,
  onDelete,
  onEditMode,
  onDeleteMode,
}: Props) => {
  const { colors } = useAppTheme();
  // A new request passes whatever the other flags say. A pending request that is merely shown gets
  // no footer, a denied one that isn't over gets one, and an expired one gets none even in edit
  // mode. The last branch of getButtons relies on this: what reaches it is a denied request that
  // nobody is changing yet.
  if (!isCreatingNewRequest && (isExpired || !(isEditMode || isDeleteMode || isDenied))) return null;

  const look = { labelStyle: typography.h6, style: styles.button };
  const busy = { loading: isSubmitting, disabled: isSubmitting };
  const getButtons = () => {
    // The mode is tested before the denial, so a denied request that is being edited gets the save
    // button instead of Delete and Edit again.
    if (isCreatingNewRequest || isEditMode) {
      return (
        <PromoButton
          {...look}
          {...busy}
          buttonColor={colors.green500}
          label={isCreatingNewRequest ? t("Submit request") : t("Save changes")}
          accessibilityLabel={isCreatingNewRequest ? t("Submit request button") : t("Save edit button")}
          onPress={onSubmit}
        />
      );
    }
    if (isDeleteMode) {
      return (
        <PromoButton
          {...look}
          {...busy}
          label={t("Delete request")}
          accessibilityLabel={t("Delete request button")}
          onPress={onDelete}
        />
      );
    }
    return (
      <>
        <PromoButton
          {...look}
          {...busy}
          outlined
          leftIconName="trash-can-outline"
          label={t("Delete")}
          accessibilityLabel={t("Delete time off request button")}
          onPress={onDeleteMode}
        />
        <PromoButton
          {...look}
          leftIconName="pencil"
          label={t("Edit")}
          accessibilityLabel={t("Edit time off request button")}
          onPress={onEditMode}
        />
      </>
    );
  };
  return <GradientEdgeView style={styles.row}>{getButtons()}</GradientEdgeView>;
};

const styles = StyleSheet.create({
  row: {
    width: "100%",
    maxWidth: 560,
    alignSelf: "center",
    flexDirection: "row",
    gap: 12,
    paddingHorizontal: 24,
    paddingBottom: 24,
  },
  button: { flex: 1 },
});
