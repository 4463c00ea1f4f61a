import { useState } from "react";
import { useSelector } from "react-redux";
import { IconButton, useAppTheme } from "../../components";
import { t } from "../../core/translator";
import { selectPinLength } from "../../state/settings/companySettings";
import { ProfileInput } from "./ProfileInput";

interface Props {
  readonly value: string;
  readonly onChange: (pin: string) => void;
  readonly disabled?: boolean;
  readonly error?: string | null;
}

export const PinInput = ({ value, onChange, disabled = false, error }: Props) => {
  const { colors } = useAppTheme();
  const [isShown, setIsShown] = useState(false);
  return (
    <ProfileInput
      label={t("PIN")}
      error={error}
      value={value}
      onChangeText={(text) => onChange(text.replaceAll(/\D/g, ""))}
      keyboardType="number-pad"
      // Keeps the browser from filling in a password that it knows.
      autoComplete="new-password"
      maxLength={useSelector(selectPinLength)}
      editable={!disabled}
      secureTextEntry={!isShown}
      right={
        <IconButton
          iconName={isShown ? "eye-off" : "eye"}
          color={isShown ? colors.primary : colors.textMuted}
          accessibilityLabel={isShown ? t("Hide PIN") : t("Show PIN")}
          onPress={() => setIsShown(!isShown)}
        />
      }
    />
  );
};
