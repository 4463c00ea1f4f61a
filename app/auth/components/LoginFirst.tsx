import type { ComponentProps } from "react";
import { Button, EmptyState } from "../../components";
import { t } from "../../core/translator";
import { useAuth } from "./AuthProvider";

/** For what belongs to a person, while nobody is signed in. */
export const LoginFirst = (props: Omit<ComponentProps<typeof EmptyState>, "children">) => {
  const { login } = useAuth();
  return (
    <EmptyState {...props}>
      <Button onPress={() => void login()}>{t("Log in with pin")}</Button>
    </EmptyState>
  );
};
