import { type ReactNode, useEffect } from "react";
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
import type { ShowPortalAsync } from "../../components/portal/host";
import { useSingleTap } from "../../components/useSingleTap";
import { t } from "../../core/translator";
import { PersonAvatar } from "../../people/PersonAvatar";
import type { Person } from "../../state/auth/person";
import { useAuth } from "./AuthProvider";
import { LogoutTimer } from "./LogoutTimer";

interface Props {
  /** Opens the person's profile. */
  readonly showProfile: (person: Person, showPortalAsync: ShowPortalAsync) => Promise<void>;
}

/** Shows who is signed in, and the time until the sign-out. When nobody is, it is the login button. */
export const LoginButton = ({ showProfile }: Props) => {
  const { isAuthed, isSharedDevice, login } = useAuth();
  // Signing in or out replaces the button that had the focus.
  useEffect(() => rescueFocus(), [isAuthed]);
  if (isAuthed) {
    const avatar = <Avatar showProfile={showProfile} />;
    return isSharedDevice ? <PersonOfTheMoment>{avatar}</PersonOfTheMoment> : avatar;
  }
  return (
    <Button icon="login" onPress={() => void login()}>
      {t("Log in")}
    </Button>
  );
};

const PersonOfTheMoment = ({ children }: { readonly children: ReactNode }) => {
  const { logout } = useAuth();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.pill}>
      <Touchable aria-label={t("Log out")} onPress={() => logout()} style={styles.logout}>
        <Text variant="subtitle2" numberOfLines={1}>
          {t("Log out")}
        </Text>
        <LogoutTimer />
      </Touchable>
      {children}
    </View>
  );
};

const Avatar = ({ showProfile }: Props) => {
  const { authedPerson, authedPersonFullName: name } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  const styles = useDynamicStyleSheet(sheet);
  const open = useSingleTap(async () => {
    const { id } = authedPerson;
    if (id) await openOrTell(() => showProfile({ ...authedPerson, id }, showPortalAsync));
  });
  return (
    <Touchable
      aria-label={t("Logged in as %{name}. Show profile", { name })}
      aria-haspopup="dialog"
      onPress={() => open()}
      style={styles.avatar}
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
    avatar: {
      minWidth: layoutMetrics.touchTarget,
      minHeight: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: layoutMetrics.touchTarget,
    },
    logout: {
      minHeight: layoutMetrics.touchTarget,
      justifyContent: "center",
      alignItems: "flex-end",
      paddingLeft: 16,
      paddingRight: 8,
    },
  });
