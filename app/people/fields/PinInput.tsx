import { useState } from "react";
import { useSelector } from "react-redux";
import { IconButton, useAppTheme } from "../../components";
import { withOurDigits } from "../../core/numbers/numberText";
import { t } from "../../core/translator";
import { useHiddenText } from "../../platform/hiddenText";
import { selectPinLength } from "../../state/settings/companySettings";
import { ProfileInput } from "./ProfileInput";

interface Props {
  readonly value: string;
  readonly onChange: (pin: string) => void;
  readonly disabled?: boolean;
  readonly error?: string | null;
}

const keepDigits = (text: string): string => withOurDigits(text).replaceAll(/\D/g, "");

export const PinInput = ({ value, onChange, disabled = false, error }: Props) => {
  const { colors } = useAppTheme();
  const [isShown, setIsShown] = useState(false);
  const hidden = useHiddenText({ value, onChangeText: onChange, accept: keepDigits });
  const shown = { value, onChangeText: (text: string) => onChange(keepDigits(text)) };
  return (
    <ProfileInput
      label={t("PIN")}
      error={error}
      {...(isShown ? shown : hidden)}
      keyboardType="number-pad"
      maxLength={useSelector(selectPinLength)}
      editable={!disabled}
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
