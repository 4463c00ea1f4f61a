import { StyleSheet } from "react-native";
import { IconButton } from "../../../components";
import { t } from "../../../core/translator";

interface Props {
  readonly itemResultId: string;
  readonly auditCount?: number | null;
  readonly goToItemAudit?: (itemResultId: string) => void;
}

/** Opens the earlier answers, if there are any. */
export const AuditHistoryButton = ({ itemResultId, auditCount, goToItemAudit }: Props) =>
  auditCount && goToItemAudit ? (
    <IconButton
      iconName="history"
      size={22}
      accessibilityLabel={t("Audit History Button")}
      onPress={() => goToItemAudit(itemResultId)}
      style={styles.button}
    />
  ) : null;

const styles = StyleSheet.create({
  // The negative margins keep the line as low as that of items without this button.
  button: { marginVertical: -14, marginRight: -12 },
});
