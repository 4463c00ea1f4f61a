import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Button,
  Text,
  Touchable,
  layoutMetrics,
  useDynamicStyleSheet,
  usePromisePortal,
} from "../../components";
import { rescueFocus } from "../../components/focus";
import { openOrTell } from "../../components/openOrTell";
import { t } from "../../core/translator";
import { PersonAvatar } from "../../people/PersonAvatar";
import { useAuth } from "./AuthProvider";
import { LogoutTimer } from "./LogoutTimer";

/** Who is at the device, and how long the device waits for them. Without anybody it offers the login. */
export const LoginButton = () => {
  const { isAuthed, isSharedDevice, login } = useAuth();
  // The button that was pressed is another one now.
  useEffect(() => rescueFocus(), [isAuthed]);
  if (isAuthed) return isSharedDevice ? <PersonOfTheMoment /> : <Owner />;
  return (
    <Button icon="login" onPress={() => void login()}>
      {t("Log in")}
    </Button>
  );
};

const PersonOfTheMoment = () => {
  const { authedPerson, authedPersonFullName: name, logout } = useAuth();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.pill}>
      <Touchable aria-label={t("Log out")} onPress={() => logout()} style={styles.logout}>
        <Text variant="subtitle2" numberOfLines={1}>
          {t("Log out")}
        </Text>
        <LogoutTimer />
      </Touchable>
      <View role="img" aria-label={t("Logged in as %{name}", { name })}>
        <PersonAvatar person={authedPerson} size={40} />
      </View>
    </View>
  );
};

/** Of a device of one's own. */
const Owner = () => {
  const { authedPerson, authedPersonFullName: name } = useAuth();
  const { showPortal } = usePromisePortal();
  const styles = useDynamicStyleSheet(sheet);
  const leave = async () => {
    const { SignOutConfirm } = await import("./SignOutConfirm");
    showPortal(SignOutConfirm);
  };
  return (
    <Touchable
      aria-label={t("%{name}. Sign out", { name })}
      onPress={() => void openOrTell(leave)}
      style={styles.owner}
    >
      <PersonAvatar person={authedPerson} size={40} />
    </Touchable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    pill: {
      flexDirection: "row",
      alignItems: "center",
      paddingRight: 3,
      borderWidth: 1,
      borderRadius: layoutMetrics.touchTarget,
      borderColor: colors.border,
    },
    owner: {
      minWidth: layoutMetrics.touchTarget,
      minHeight: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
    },
    logout: {
      minHeight: layoutMetrics.touchTarget,
      justifyContent: "center",
      alignItems: "flex-end",
      paddingLeft: 16,
      paddingRight: 8,
    },
  });
