import { TextInput, type TextInputProps } from "../../../components";
import { t } from "../../../core/translator";

export const EmailInput = (props: Omit<TextInputProps, "label">) => (
  <TextInput
    label={t("Email address")}
    inputMode="email"
    autoCapitalize="none"
    autoComplete="email"
    autoCorrect={false}
    {...props}
  />
);
