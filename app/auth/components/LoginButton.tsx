import { StyleSheet } from "react-native";
import {
  Button,
  type PopupProps,
  Text,
  Touchable,
  layoutMetrics,
  useDimensions,
  usePromisePortal,
} from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";
import { PersonAvatar } from "../../people/PersonAvatar";
import { useAuth } from "./AuthProvider";

/** Who is at the device. Without anybody it offers the login. */
export const LoginButton = () => {
  const { isAuthed, authedPerson, authedPersonFullName: name, login, logout } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  const { isMobile } = useDimensions();
  if (!isAuthed)
    return (
      <Button icon="login" onPress={() => void login()}>
        {t("Log in")}
      </Button>
    );

  const choose = async () => {
    const { data } = await showPortalAsync(PersonDialog, { name });
    if (data === "logout") logout();
    if (data === "switch") await login();
  };
  return (
    <Touchable
      aria-label={t("Signed in as %{name}", { name })}
      onPress={() => void choose()}
      style={styles.person}
    >
      <PersonAvatar person={authedPerson} size={40} />
      {!isMobile && <Text variant="subtitle1">{authedPerson.firstName}</Text>}
    </Touchable>
  );
};

const PersonDialog = ({
  name,
  cancel,
  complete,
}: PopupProps<"logout" | "switch"> & { readonly name: string }) => (
  <DialogBox title={name} size="xsmall" close={cancel}>
    <DialogBox.Footer direction="vertical">
      <Button size="large" icon="logout" onPress={() => complete("logout")}>
        {t("Log out")}
      </Button>
      <Button size="large" outlined icon="swap-horizontal" onPress={() => complete("switch")}>
        {t("Somebody else")}
      </Button>
    </DialogBox.Footer>
  </DialogBox>
);

const styles = StyleSheet.create({
  person: {
    minHeight: layoutMetrics.touchTarget,
    minWidth: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingHorizontal: 8,
  },
});
