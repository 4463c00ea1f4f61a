import { StyleSheet } from "react-native";
import { IconButton } from "../../../components";
import { t } from "../../../core/translator";

interface Props {
  readonly itemResultId: string;
  readonly auditCount?: number | null;
  readonly goToItemAudit?: (itemResultId: string) => void;
}

/** Leads to the earlier answers, where there are any. */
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
  // Reaches above its line, which stays as low as that of every other item.
  button: { marginVertical: -14, marginRight: -12 },
});
