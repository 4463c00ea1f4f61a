import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Text, Touchable, layoutMetrics, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { device } from "../../../platform/device";
import { type LauncherVersion, kiosk } from "../../../platform/kiosk";

/** On a kiosk tablet, shows the versions of its software. A press looks for newer ones. */
export const KioskVersions = () => {
  const { colors } = useAppTheme();
  const [launcher, setLauncher] = useState<LauncherVersion | null>(null);
  useEffect(() => {
    const read = async () => {
      if (await kiosk.isPresent()) setLauncher(await kiosk.getLauncherVersion());
    };
    // Without an answer, the versions are not shown.
    read().catch(() => {});
  }, []);
  if (!launcher) return null;

  const caption = (text: string) => (
    <Text variant="caption" style={{ color: colors.textMuted }}>
      {text}
    </Text>
  );
  return (
    <View style={styles.row}>
      <Touchable
        aria-label={t("Launcher version")}
        onPress={() => void kiosk.updateCheckViaLauncher("launcher")}
        style={styles.version}
      >
        {caption(`${launcher.name} (${launcher.code})`)}
      </Touchable>
      <Touchable
        aria-label={t("Kevra version")}
        onPress={() => void kiosk.updateCheckViaLauncher("kevra")}
        style={styles.version}
      >
        {caption(device.info.version)}
      </Touchable>
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", justifyContent: "space-between" },
  version: { minHeight: layoutMetrics.touchTarget, justifyContent: "center" },
});
