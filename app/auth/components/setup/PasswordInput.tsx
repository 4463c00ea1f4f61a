import { useState } from "react";
import { IconButton, TextInput, type TextInputProps, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";

export const PasswordInput = ({ label = t("Password"), ...rest }: Partial<TextInputProps>) => {
  const { colors } = useAppTheme();
  const [isShown, setIsShown] = useState(false);
  return (
    <TextInput
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="current-password"
      {...rest}
      label={label}
      secureTextEntry={!isShown}
      right={
        <IconButton
          iconName={isShown ? "eye" : "eye-off"}
          color={colors.primary}
          accessibilityLabel={isShown ? t("Hide password") : t("Show password")}
          onPress={() => setIsShown(!isShown)}
        />
      }
    />
  );
};
