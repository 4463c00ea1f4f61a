import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../core/translator";
import { cameraAccess } from "../../platform/camera";
import { Button } from "../Button";
import { DialogBox } from "../DialogBox";
import type { PopupProps } from "../portal/host";
import { usePromisePortal } from "../portal/PromisePortal";
import { Text } from "../Text";
import { layoutMetrics, lightTheme } from "../theme";
import { CameraMessage } from "./CameraMessage";
import { PERMISSION_RESULTS, type PermissionResult } from "./constants";

const { GRANTED, UNAVAILABLE, BLOCKED, DENIED, UNDETERMINED } = PERMISSION_RESULTS;

const getMessage = (permission: PermissionResult) => {
  if (permission === BLOCKED)
    return {
      header: t("Your Camera Access is restricted on this device"),
      caption: t("Please see a manager to have the restriction removed."),
    };
  if (permission === DENIED)
    return {
      header: t("Camera Access is denied on this device"),
      caption: t("Please go to your device settings and allow camera access, then try again."),
    };
  return { header: t("This device has no camera") };
};

const CameraAlert = ({ cancel, permission }: PopupProps & { readonly permission: PermissionResult }) => {
  const { header, caption } = getMessage(permission);
  return (
    <DialogBox title={header} accessibilityLabel={header}>
      <DialogBox.Content>
        <Text>{caption}</Text>
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button onPress={cancel}>{t("OK")}</Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

/** Gives the permission to use the camera, and asks for it where the system still allows that. */
export const askForCamera = async (): Promise<PermissionResult> => {
  const permission = await cameraAccess.check();
  if (permission !== DENIED) return permission;
  const answer = await cameraAccess.request();
  // Somebody who has refused just now needs no alert that says so.
  return answer === BLOCKED ? DENIED : answer;
};

/** Stays until the question is answered. That may be never, as browsers let people overlook it. */
const Waiting = ({ close }: { readonly close: () => void }) => (
  <View style={styles.screen}>
    <View style={styles.footer}>
      <Button asLink type="white" onPress={close}>
        {t("Cancel")}
      </Button>
    </View>
  </View>
);

interface Props {
  /** Closes the screen while there is no camera: the screen's own way back is drawn with the live picture. */
  readonly close?: () => void;
  readonly children: ReactNode;
}

/**
 * Asks for the camera once. The children are drawn when the person has allowed it. Otherwise a text says why they
 * aren't.
 */
export const CameraAccess = ({ close, children }: Props) => {
  const [permission, setPermission] = useState<PermissionResult>(UNDETERMINED);
  const { showPortal } = usePromisePortal();

  const onAnswer = useEffectEvent((answer: PermissionResult) => {
    setPermission(answer);
    if (answer === BLOCKED) showPortal(CameraAlert, { permission: answer });
  });
  useEffect(() => {
    askForCamera().then(onAnswer, () => onAnswer(UNAVAILABLE));
  }, []);

  if (permission === UNDETERMINED) return close && <Waiting close={close} />;
  return permission === GRANTED ? children : <CameraMessage {...getMessage(permission)} close={close} />;
};

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: "flex-end", backgroundColor: lightTheme.colors.black2 },
  // As below the live picture, so that the button stays where it is.
  footer: {
    height: 80,
    flexDirection: "row",
    alignItems: "center",
    marginVertical: layoutMetrics.padding.lg,
    marginHorizontal: layoutMetrics.padding.xlg,
  },
});
