/*
 * Brings together the network, the server's state, sync errors and the numbers of waiting rows and
 * files, all from the store. Opening it starts a fresh count of unsent changes. The round button
 * either dispatches syncManual, whose progress comes back through the store, or swaps this window
 * for the offline notice. The two file boxes open SyncQueueModal on top.
 */
import { useEffect } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import {
  Button,
  Divider,
  Icon,
  type IconName,
  ListItem,
  type PopupProps,
  ROWS_COLUMN,
  useAppTheme,
  usePromisePortal,
} from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { FAB } from "../../components/FAB";
import { IconButton } from "../../components/IconButton";
import { attempt } from "../../core/async/attempt";
import { NETWORK_STATUS, type NetworkStatus } from "../../core/constants";
import { logGeneral } from "../../core/logging";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { selectLocationName } from "../../state/auth/deviceAuth";
import { selectIsCutOff, syncInfoSelector, syncManual } from "../../state/syncInfo";
import { selectIncompleteFileDownloads } from "../state/fileDownload";
import { selectIncompleteFileUploads } from "../state/fileUpload";
import { SyncType } from "../state/syncQueue";
import { countChanges } from "../unsent";
import { DeviceOfflineModal } from "./DeviceOfflineModal";
import { StatusBox } from "./StatusBox";
import { SyncQueueModal } from "./SyncQueueModal";
import { useLastSync } from "./useLastSync";

interface InfoRow {
  readonly title: string;
  readonly icon: IconName;
  /**
   * Without one, the icon gets the muted text colour.
   */
  readonly iconColor?: string;
  readonly value: string;
}

/**
 * The table is built on each call, so t runs while rendering and not on import. A new network
 * status needs a label here too, or the lookup gives undefined.
 */
const describeNetwork = (status: NetworkStatus): string =>
  ({
    [NETWORK_STATUS.WIFI]: t("Wi-Fi"),
    [NETWORK_STATUS.CELLULAR]: t("Cellular"),
    [NETWORK_STATUS.NONE]: t("None"),
    [NETWORK_STATUS.UNKNOWN]: t("Unknown"),
  })[status];

/** Shows what waits to be synchronised, when the last sync worked, and whether one runs. */
export const SyncStatusModal = ({ cancel }: PopupProps) => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const { location } = useHistory();
  const { colors } = useAppTheme();
  const locationName = useSelector(selectLocationName) ?? "";
  const info = useSelector(syncInfoSelector);
  // Selects the length and not the list: useSelector compares results by identity, so this renders
  // again only when the number changes. The same goes for the downloads.
  const uploads = useSelector((state: State) => selectIncompleteFileUploads(state).length);
  const downloads = useSelector((state: State) => selectIncompleteFileDownloads(state).length);
  // Only syncingManually drives the "Syncing..." text and the button's spinner. A sync that
  // doesn't set it shows in neither.
  const { syncingManually, connectivityStatus } = info;
  const syncTime = useLastSync();
  // An unknown network counts as offline, so a press on the button then brings the notice and no
  // sync.
  const isOffline =
    connectivityStatus === NETWORK_STATUS.NONE || connectivityStatus === NETWORK_STATUS.UNKNOWN;
  // Wider than isOffline: an error of the last upload or download is enough, even with working
  // Wi-Fi. People can still ask for a sync in that case, and only the status row changes.
  const isCutOff = useSelector(selectIsCutOff) || Boolean(info.syncDownError || info.syncUpError);

  // Nothing waits for the count, so the box shows the stored number first.
  useEffect(() => {
    logGeneral("SYNC_STATUS_MODAL_OPENED", { json: location.pathname });
    // The number in the store may be some seconds behind.
    void attempt("UNSENT_CHANGES_NOT_COUNTED", countChanges);
    // Once for each time it opens.
    // oxlint-disable-next-line react/exhaustive-deps
  }, []);

  const sync = () => {
    // The window stays open here, so that people can watch the sync.
    if (!isOffline) return void dispatch(syncManual());
    // Closes this window before the notice is shown, so people don't come back to it after
    // reading.
    cancel();
    showPortal(DeviceOfflineModal);
  };
  // Titles are also the keys of the rows below, so no two may be equal. The network row combines
  // both facts, such as "Wi-Fi: Connected" or "None: Not connected".
  const rows: readonly InfoRow[] = [
    {
      title: t("Last Sync"),
      icon: "sync",
      value: syncingManually ? t("Syncing...") : t("Synced %{syncTime}", { syncTime }),
    },
    isCutOff
      ? { title: t("Status"), icon: "alert", iconColor: colors.yellow700, value: t("Unable to connect.") }
      : { title: t("Status"), icon: "check-circle", iconColor: colors.green600, value: t("Active") },
    {
      title: t("Network Connection"),
      icon: isOffline ? "wifi-off" : "wifi",
      value: `${describeNetwork(connectivityStatus)}: ${isOffline ? t("Not connected") : t("Connected")}`,
    },
  ];
  // The queue windows are shown without a call to cancel, so their back button leads here again.
  // The box for records has no onPress, because SyncQueueModal lists files only.
  return (
    <DialogBox size="full" close={cancel} accessibilityLabel={locationName}>
      <DialogBox.Header
        title={locationName}
        leftButtonItems={[
          <IconButton key="close" iconName="close" accessibilityLabel={t("Close")} onPress={cancel} />,
        ]}
        rightButtonItems={[
          <Button key="done" asLink onPress={cancel}>
            {t("Done")}
          </Button>,
        ]}
      />
      <ScrollView style={styles.fill} contentContainerStyle={styles.column}>
        <View style={styles.boxes}>
          <StatusBox title={t("Record Upload")} icon="upload" count={info.dirtyEventCount} />
          <StatusBox
            title={t("File Upload")}
            icon="upload"
            count={uploads}
            onPress={() => showPortal(SyncQueueModal, { type: SyncType.FilesUp })}
          />
          <StatusBox
            title={t("File Download")}
            icon="download"
            count={downloads}
            onPress={() => showPortal(SyncQueueModal, { type: SyncType.FilesDown })}
          />
        </View>
        {rows.map(({ title, icon, iconColor, value }) => (
          <View key={title}>
            <ListItem
              title={title}
              description={value}
              left={<Icon name={icon} size={24} color={iconColor ?? colors.textMuted} />}
            />
            <Divider />
          </View>
        ))}
      </ScrollView>
      <FAB
        icon="sync"
        type="primary"
        position="bottom-right"
        accessibilityLabel={t("Sync Now")}
        loading={syncingManually}
        onPress={sync}
      />
    </DialogBox>
  );
};

/**
 * The large bottom padding lets the last row scroll clear of the round button, which floats above
 * the list.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { ...ROWS_COLUMN, padding: 16, paddingBottom: 96 },
  boxes: { flexDirection: "row", gap: 12, marginBottom: 16 },
});
