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
  const { isAuthed, authedPerson, authedPersonFullName: name, isSharedDevice, login, logout } = useAuth();
  const { showPortal } = usePromisePortal();
  const styles = useDynamicStyleSheet(sheet);
  // The button that was pressed is another one now.
  useEffect(() => rescueFocus(), [isAuthed]);
  const leave = async () => {
    const { SignOutConfirm } = await import("./SignOutConfirm");
    showPortal(SignOutConfirm);
  };
  if (!isAuthed)
    return (
      <Button icon="login" onPress={() => void login()}>
        {t("Log in")}
      </Button>
    );
  return (
    <View style={[styles.person, isSharedDevice && styles.pill]}>
      {isSharedDevice && (
        <Touchable aria-label={t("Log out")} onPress={() => logout()} style={styles.logout}>
          <Text variant="subtitle2" numberOfLines={1}>
            {t("Log out")}
          </Text>
          <LogoutTimer />
        </Touchable>
      )}
      {isSharedDevice ? (
        <View role="img" aria-label={t("Signed in as %{name}", { name })}>
          <PersonAvatar person={authedPerson} size={40} />
        </View>
      ) : (
        <Touchable
          aria-label={t("%{name}. Sign out", { name })}
          onPress={() => void openOrTell(leave)}
          style={styles.self}
        >
          <PersonAvatar person={authedPerson} size={40} />
        </Touchable>
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    person: { flexDirection: "row", alignItems: "center" },
    pill: {
      paddingRight: 3,
      borderWidth: 1,
      borderRadius: layoutMetrics.touchTarget,
      borderColor: colors.border,
    },
    self: {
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
