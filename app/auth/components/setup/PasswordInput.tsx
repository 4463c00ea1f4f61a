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
      // Most are for a network. In spite of "off", a browser would fill in the password of the saved account.
      autoComplete="one-time-code"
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
