import { useState } from "react";
import { StyleSheet } from "react-native";
import { Text, TextInput, typography, useAppTheme, useDimensions } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { PromoButton } from "../../components/PromoButton";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";

interface Props {
  readonly open: boolean;
  readonly onClose: () => void;
  /** Nothing when nothing was typed. The caller closes the dialog. */
  readonly onSubmit: (reason: string | undefined) => void;
}

const MAX_LENGTH = 300;

/** Asks why a request is denied. Each opening begins empty. */
export const DenialDialog = ({ open, onClose, onSubmit }: Props) => {
  const { isMobile } = useDimensions();
  return (
    <DialogBox
      open={open}
      title={t("Reason for denying")}
      size={isMobile ? "xsmall" : "medium"}
      close={onClose}
    >
      <ReasonForm onSubmit={onSubmit} />
    </DialogBox>
  );
};

const ReasonForm = ({ onSubmit }: Pick<Props, "onSubmit">) => {
  const { colors } = useAppTheme();
  const [reason, setReason] = useState("");
  useUnsaved(reason !== "");
  const submit = () => {
    onSubmit(reason || undefined);
    setReason("");
  };
  return (
    <DialogBox.Content>
      <Text variant="body2" style={styles.optional}>
        * {t("Optional")}
      </Text>
      <TextInput
        multiline
        label={t("Add reason for denying")}
        maxLength={MAX_LENGTH}
        value={reason}
        onChangeText={setReason}
        style={styles.input}
      />
      <PromoButton
        label={t("Save")}
        buttonColor={colors.green500}
        labelStyle={typography.h6}
        onPress={submit}
      />
    </DialogBox.Content>
  );
};

const styles = StyleSheet.create({
  optional: { textAlign: "right" },
  input: { minHeight: 120 },
});
