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
  /**
   * Gets undefined when nothing was typed, and an empty text when it was erased. The caller closes the dialog. Answers
   * whether the request was denied.
   */
  readonly onSubmit: (reason: string | undefined) => Promise<boolean>;
}

const MAX_LENGTH = 300;

/** Asks why a request is denied. Each opening begins empty, unless the denial before it has failed. */
export const DenialDialog = ({ open, onClose, onSubmit }: Props) => {
  const { isMobile } = useDimensions();
  // Kept outside the pop-up, which disappears while there is no connection and then comes back.
  const [reason, setReason] = useState<string>();
  // The dialog asks before it closes. Its page has to be there for whoever was signed out meanwhile.
  useUnsaved(Boolean(reason), async () => true);
  const close = () => {
    setReason(undefined);
    onClose();
  };
  const submit = async () => {
    setReason(undefined);
    if (!(await onSubmit(reason))) setReason((typedSince) => typedSince ?? reason);
  };
  return (
    <DialogBox
      open={open}
      title={t("Reason for denying")}
      size={isMobile ? "xsmall" : "medium"}
      close={close}
    >
      <ReasonForm reason={reason} onChange={setReason} onSubmit={() => void submit()} />
    </DialogBox>
  );
};

interface FormProps {
  readonly reason: string | undefined;
  readonly onChange: (reason: string) => void;
  readonly onSubmit: () => void;
}

const ReasonForm = ({ reason = "", onChange, onSubmit }: FormProps) => {
  const { colors } = useAppTheme();
  useUnsaved(reason !== "");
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
        onChangeText={onChange}
        style={styles.input}
      />
      <PromoButton
        label={t("Save")}
        buttonColor={colors.green500}
        labelStyle={typography.h6}
        onPress={onSubmit}
      />
    </DialogBox.Content>
  );
};

const styles = StyleSheet.create({
  optional: { textAlign: "right" },
  input: { minHeight: 120 },
});
