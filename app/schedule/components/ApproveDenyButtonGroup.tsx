/*
 * Draws the buttons that approve or deny a request, or a notice in their place when the signed-in
 * person is the one who asked. It keeps no state of its own: the caller says what is visible and
 * which decision is being sent, and learns of presses through the two callbacks.
 */
import { StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { Text, typography, useAppTheme } from "../../components";
import { GradientEdgeView } from "../../components/GradientEdgeView";
import { PromoButton } from "../../components/PromoButton";
import { t } from "../../core/translator";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import type { SchedulePerson } from "../model/records";
import { isPerson } from "../model/shiftStatus";

interface Props {
  /** Who has asked. Managers don't decide on their own requests. */
  readonly asker?: SchedulePerson | null;
  /**
   * When false, nothing is drawn, not even the notice about one's own request.
   */
  readonly isGroupVisible: boolean;
  readonly showApproveButton: boolean;
  readonly showDenyButton: boolean;
  readonly isLoadingApprove: boolean;
  readonly isLoadingDeny: boolean;
  readonly onApprove: () => void;
  readonly onDeny: () => void;
}

/** Stands at the end of a request's screen, while the content scrolls under it. */
export const ApproveDenyButtonGroup = ({
  asker,
  isGroupVisible,
  showApproveButton,
  showDenyButton,
  isLoadingApprove,
  isLoadingDeny,
  onApprove,
  onDeny,
}: Props) => {
  const { colors } = useAppTheme();
  const personId = useSelector(selectAuthedPersonId);
  // Has to stay below the hooks, which must run in the same order on every render.
  if (!isGroupVisible) return null;
  if (isPerson(asker, personId))
    return (
      <GradientEdgeView style={styles.row}>
        <Text style={styles.notice}>{t("Another manager decides on your own request.")}</Text>
      </GradientEdgeView>
    );
  // While one decision is being sent, the other can't be made.
  const disabled = isLoadingApprove || isLoadingDeny;
  // Each button shows its own loading state, but both share the disabled one. While a denial is
  // being sent, Deny is gray and loading, and Approve is disabled without a color of its own being
  // set.
  const getLook = (loading: boolean) => ({
    loading,
    disabled,
    buttonColor: loading ? colors.gray300 : undefined,
    labelStyle: typography.subtitle1,
    style: styles.button,
  });
  return (
    <GradientEdgeView style={styles.row}>
      {showDenyButton && (
        <PromoButton
          {...getLook(isLoadingDeny)}
          outlined
          label={t("Deny")}
          accessibilityLabel={t("Deny button")}
          leftIconName="thumb-down-outline"
          onPress={onDeny}
        />
      )}
      {showApproveButton && (
        <PromoButton
          {...getLook(isLoadingApprove)}
          label={t("Approve")}
          accessibilityLabel={t("Approve button")}
          leftIconName="thumb-up"
          onPress={onApprove}
        />
      )}
    </GradientEdgeView>
  );
};

/**
 * The buttons share the row evenly, up to 512 each. On a wider row they stay centered, and a
 * single button follows the same limit.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: "row",
    flexWrap: "wrap",
    justifyContent: "center",
    gap: 16,
    paddingHorizontal: 24,
    paddingBottom: 24,
  },
  button: { flex: 1, maxWidth: 512, paddingHorizontal: 12 },
  notice: { flexShrink: 1, textAlign: "center" },
});
