import type { ComponentProps } from "react";
import { Button, EmptyState } from "../../components";
import { t } from "../../core/translator";
import { useAuth } from "./AuthProvider";

interface Props extends Omit<ComponentProps<typeof EmptyState>, "children"> {
  readonly buttonText?: string;
}

/** Asks for a sign-in, in place of content that belongs to a person. */
export const LoginFirst = ({ buttonText = t("Log in with pin"), ...props }: Props) => {
  const { login } = useAuth();
  return (
    <EmptyState {...props}>
      <Button onPress={() => void login()}>{buttonText}</Button>
    </EmptyState>
  );
};
