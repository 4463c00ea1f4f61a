import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { Heading, Icon, type IconName, Text, useAppTheme } from "../../../components";
import { ConfigurationTemplate } from "../../../components/ConfigurationTemplate";
import { t } from "../../../core/translator";
import { useIsOffline } from "../../../graphql/client";
import { useLeaving } from "../../../router";
import { selectDeviceAuthState } from "../../../state/auth/deviceAuth";
import { selectStartupError } from "../../../state/startup";
import { InlineWarningBanner } from "./InlineWarningBanner";
import { SetupLogo } from "./SetupLogo";
import { ShakingText } from "./ShakingText";
import { getStartupErrorText } from "./startupErrorText";

interface Props {
  readonly title: string;
  /** The server has refused something. The title shakes. */
  readonly isRefusal?: boolean;
  /** Shown in place of the logo. */
  readonly icon?: IconName;
  readonly text?: string;
  /** Shown in place of the text for the last failure; null shows none. */
  readonly errorMessage?: string | null;
  /** The screen has fields or choices, so the logo is small. */
  readonly isForm?: boolean;
  /** Without a connection the screen says so, and hides its content. */
  readonly needsConnection?: boolean;
  readonly onBack?: () => void;
  readonly footer?: ReactNode;
  readonly children?: ReactNode;
}

/** The frame of every set-up screen, with its title and the last failure. */
export const SetupScreen = ({ needsConnection = false, isForm, ...props }: Props) => {
  const isOffline = useIsOffline();
  const { colors } = useAppTheme();
  const error = useSelector(selectStartupError);
  const connection = useSelector(selectDeviceAuthState);

  const isCutOff = needsConnection && isOffline;
  const { title, isRefusal, icon, text, footer, children, errorMessage, onBack } = isCutOff
    ? // After a refused code there is no way back: the screens before need a connection, too.
      { ...NO_CONNECTION(), onBack: props.isRefusal ? undefined : props.onBack, errorMessage: null }
    : props;
  const Title = isRefusal ? ShakingText : Heading;
  const problem = isCutOff ? null : (errorMessage ?? getStartupErrorText(error, connection));
  return (
    <ConfigurationTemplate onBack={useLeaving(onBack)} footer={footer}>
      {icon ? (
        <Icon name={icon} size={60} color={colors.primary} style={styles.icon} />
      ) : (
        <SetupLogo isSmall={isForm} />
      )}
      <Title variant="h4" style={[styles.text, styles.title]}>
        {title}
      </Title>
      {text && <Text style={[styles.text, { color: colors.textMuted }]}>{text}</Text>}
      {problem && <InlineWarningBanner isFailure iconName="alert-circle-outline" text={problem} />}
      {children}
    </ConfigurationTemplate>
  );
};

const NO_CONNECTION = (): Props => ({
  icon: "wifi-off",
  title: t("Check your connection."),
  text: t("An internet connection is required in order to sync this device with your account."),
});

const styles = StyleSheet.create({
  icon: { alignSelf: "center" },
  text: { textAlign: "center" },
  title: { marginTop: 8 },
});
