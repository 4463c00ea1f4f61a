import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Text, useAppTheme } from "../../components";
import { ProgressBar } from "../../components/ProgressBar";
import { t } from "../../core/translator";
import { sqlite } from "../../platform/sqlite";
import { downloadApprove, selectLocationName } from "../../state/auth/deviceAuth";
import { syncInfoSelector } from "../../state/syncInfo";
import { InlineWarningBanner } from "../components/setup/InlineWarningBanner";
import { SetupScreen } from "../components/setup/SetupScreen";

/** Shown while a new device downloads the location's data. */
export const InitialDownload = () => {
  const dispatch = useDispatch();
  const locationName = useSelector(selectLocationName) ?? "";
  const start = () => {
    sqlite.askToKeep?.();
    dispatch(downloadApprove());
  };
  return (
    <SetupScreen
      title={t("Connected to %{locationName}", { locationName })}
      text={t("Download the location's data once. After that this device works without a connection too.")}
      footer={
        <Button size="large" icon="download" onPress={start}>
          {t("Start download")}
        </Button>
      }
    >
      <InlineWarningBanner
        iconName="alert-circle-outline"
        text={t("Stay connected to the internet until it is done. It can take several minutes.")}
      />
    </SetupScreen>
  );
};

export const InitialSync = () => {
  const { colors } = useAppTheme();
  const { initialSyncTotal: total, initialSyncCompleted: completed } = useSelector(syncInfoSelector);
  const done = Math.min(completed, total);
  return (
    <SetupScreen
      title={t("Download in progress")}
      footer={
        <InlineWarningBanner
          iconName="alert-circle-outline"
          text={t("Don't close the app or turn off the device. Download can take several minutes.")}
        />
      }
    >
      {total > 0 && (
        <Text variant="h3" style={[styles.percent, { color: colors.primary }]}>
          {t("%{percent}%", { percent: Math.floor((done * 100) / total) })}
        </Text>
      )}
      <View style={styles.bar}>
        <ProgressBar
          accessibilityLabel={t("Download in progress")}
          progress={done > 0 ? done / total : undefined}
        />
      </View>
    </SetupScreen>
  );
};

const styles = StyleSheet.create({
  percent: { textAlign: "center", fontVariant: ["tabular-nums"] },
  bar: { width: 304, alignSelf: "center", marginVertical: 8 },
});
