import { StyleSheet, View } from "react-native";
import { Button } from "../../components";
import { t } from "../../core/translator";

interface Props {
  readonly onCancel: () => void;
  readonly onSave: () => void;
  /** What somebody has entered can be saved. */
  readonly isValid: boolean;
}

/** The two buttons below a short form. */
export const CancelSaveButtons = ({ onCancel, onSave, isValid }: Props) => (
  <View style={styles.row}>
    <Button asLink onPress={onCancel} style={styles.button}>
      {t("Cancel")}
    </Button>
    <Button type="blue" disabled={!isValid} onPress={onSave} style={styles.button}>
      {t("Save")}
    </Button>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: "row", justifyContent: "space-between", gap: 16, padding: 16 },
  button: { minWidth: 115 },
});
