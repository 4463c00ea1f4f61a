import type { ComponentProps } from "react";
import { Button, EmptyState, Icon, useAppTheme } from "../../components";
import { t } from "../../core/translator";
import { useAuth } from "./AuthProvider";

interface Props extends Omit<ComponentProps<typeof EmptyState>, "children"> {
  /** The login opens a whole area, which an arrow on the button shows. */
  readonly isGate?: boolean;
  readonly buttonText?: string;
}

/** Asks for a sign-in, in place of content that belongs to a person. */
export const LoginFirst = ({
  isGate = false,
  buttonText = isGate ? t("Log in with PIN") : t("Log in with pin"),
  ...props
}: Props) => {
  const { login } = useAuth();
  const { colors } = useAppTheme();
  return (
    <EmptyState {...props}>
      <Button onPress={() => void login()} style={isGate && { gap: 12 }}>
        {buttonText}
        {isGate && <Icon name="arrow-right" size={16} color={colors.white1} />}
      </Button>
    </EmptyState>
  );
};
