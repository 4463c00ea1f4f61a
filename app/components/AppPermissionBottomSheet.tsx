import { StyleSheet, View } from "react-native";
import { t } from "../core/translator";
import { links } from "../platform/links";
import { AppSettingsButton } from "./AppSettingsButton";
import { BottomSheet } from "./BottomSheet";
import type { PopupProps } from "./portal/host";
import { Text } from "./Text";

interface Props extends PopupProps {
  readonly headerText: string;
  /** The text above the button that leads to the system's settings. It has to name that button. */
  readonly message: string;
}

/** Tells that the system refuses a permission. It stays until somebody closes it, also when they go to the settings. */
export const AppPermissionBottomSheet = ({ headerText, message, open, cancel }: Props) => (
  <BottomSheet
    visible={open}
    onClose={cancel}
    accessibilityLabel={headerText}
    overlayAccessibilityLabel={t("Close")}
    renderContent={() => (
      <View style={styles.content}>
        <Text variant="h6" style={styles.text}>
          {headerText}
        </Text>
        <Text style={styles.text}>
          {links.openAppSettings
            ? message
            : t("Your browser keeps this setting beside the address of the page.")}
        </Text>
        <AppSettingsButton />
      </View>
    )}
  />
);

const styles = StyleSheet.create({
  content: { alignItems: "center", gap: 16, padding: 16 },
  text: { textAlign: "center" },
});
