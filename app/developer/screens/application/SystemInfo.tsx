/*
 * Gathers facts from the platform, the credentials and the Redux store into rows. Each group reads
 * its own part of the state, so a change there redraws that group and not the whole page. Most of
 * it is only shown; the exceptions are the sync errors, which open in a drawer, and the scale
 * factor of the external display, which can be changed here.
 */
import { useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Text, TextInput, useAppTheme, usePromisePortal } from "../../../components";
import { SplitRow } from "../../../components/settingsRows";
import { attempt } from "../../../core/async/attempt";
import { getErrorMessage } from "../../../core/text/errorMessage";
import { fromSeconds, getTimeToUsingDefaultConfig } from "../../../core/time";
import { getGraphQLTokenExpiration } from "../../../credentials/tokens";
import { byte } from "../../../device/byteUnits";
import { MemoryUsageCard } from "../../../device/components/MemoryUsageCard";
import { getAppInstaller } from "../../../device/versions/installation";
import { device } from "../../../platform/device";
import { InfoRow } from "../../../settings/components/about/InfoRow";
import { VersionRows } from "../../../settings/components/about/VersionRows";
import { selectSharedToken } from "../../../state/auth/deviceAuth";
import { selectPersonalToken } from "../../../state/auth/personAuth";
import { selectDatabaseConnection } from "../../../state/featureToggles";
import { syncInfoSelector } from "../../../state/syncInfo";
import { selectStorageInfo, selectSystemGeolocationInfo } from "../../../state/system";
import { selectExternalDisplay, updateExternalDisplayScaleFactor } from "../../../state/visuals";
import { SimpleProgressBar } from "../../components/SimpleProgressBar";
import { ToolPage, ToolSection } from "../../components/ToolPage";
import { SyncInfoDrawer } from "./SyncInfoDrawer";

/** Facts about the running application and this device. */
const SystemInfo = () => (
  <ToolPage>
    <DeviceRows />
    <TokenRows />
    <SyncRows />
    <StorageRow />
    <ToolSection>
      <MemoryUsageCard />
    </ToolSection>
    <ExternalDisplayRow />
  </ToolPage>
);

const DeviceRows = () => {
  // Null until the installer is known, and its row is left out for that long. The other rows don't
  // wait for it.
  const [installer, setInstaller] = useState<string | null>(null);
  useEffect(() => void attempt("INSTALLER_NOT_READ", async () => setInstaller(await getAppInstaller())), []);
  const position = useSelector(selectSystemGeolocationInfo);
  const { manufacturer, model, systemName, systemVersion, uniqueId } = device.info;
  return (
    <>
      <VersionRows />
      {installer !== null && <InfoRow name="Installed by" value={installer} />}
      <InfoRow name="Device" value={`${manufacturer} ${model}`} />
      <InfoRow name="System" value={`${systemName} ${systemVersion}`} />
      <InfoRow name="Installation" value={uniqueId} />
      <InfoRow
        name="Last position"
        value={
          position
            ? `${position.latitude}, ${position.longitude} (± ${Math.round(position.accuracy ?? 0)} m)`
            : "Unknown"
        }
      />
    </>
  );
};

/**
 * Tells three cases apart: no token, a token without an end, and one with an end, shown as a date
 * followed by its distance from now.
 */
const describeToken = (token: string | null): string => {
  if (!token) return "None";
  const expiry = getGraphQLTokenExpiration(token);
  // Compared with undefined and not by truth, so an expiry of 0 would still be shown as a date.
  if (expiry === undefined) return "Has no end";
  const time = fromSeconds(expiry);
  return `${time.format("MM/DD/YYYY HH:mm")} (${getTimeToUsingDefaultConfig(time)})`;
};

/**
 * The selectors are called inside the markup, which is allowed because both rows are drawn each
 * time. Putting one of them under a condition would break React's order of hooks.
 */
const TokenRows = () => (
  <>
    <InfoRow name="Shared token expires" value={describeToken(useSelector(selectSharedToken))} />
    <InfoRow name="Personal token expires" value={describeToken(useSelector(selectPersonalToken))} />
  </>
);

const SyncRows = () => {
  const { showPortal } = usePromisePortal();
  const syncInfo = useSelector(syncInfoSelector);
  const connection = useSelector(selectDatabaseConnection);
  const { lastSynced, serverStatus, connectivityStatus, liveSyncConnected } = syncInfo;
  // "as const" keeps the keys as literal types, so that they can index syncInfo and fit the
  // drawer's syncErrorKey.
  const errors = [
    { name: "Last error while sending", key: "syncUpError" },
    { name: "Last error while fetching", key: "syncDownError" },
  ] as const;
  return (
    <>
      <InfoRow name="Last sync" value={fromSeconds(lastSynced).format("MM/DD/YYYY HH:mm:ss")} />
      {errors.map(({ name, key }) => {
        const error = syncInfo[key];
        const message = error ? getErrorMessage(error) : "None";
        // Hands over the syncInfo of this drawing, the same one the row's message was made from.
        const show = () => showPortal(SyncInfoDrawer, { syncInfo, syncErrorKey: key });
        // Only a row with an error gets an action; "None" has nothing to open.
        return (
          <InfoRow
            key={key}
            name={name}
            value={message}
            action={error ? { label: name, icon: "chevron-right", onPress: show } : undefined}
          />
        );
      })}
      <InfoRow name="Server" value={serverStatus} />
      <InfoRow name="Network" value={connectivityStatus} />
      <InfoRow name="Live line" value={liveSyncConnected ? "Connected" : "Not connected"} />
      <InfoRow name="Database connection" value={connection} />
    </>
  );
};

/**
 * The text tells how much is free, while the bar fills with what is used.
 */
const StorageRow = () => {
  const { colors } = useAppTheme();
  const { available, total } = useSelector(selectStorageInfo);
  // An available 0 is a valid answer from a full device and must not end here. A total of 0 must,
  // as the percentage divides by it.
  if (available === undefined || !total) return <InfoRow name="Storage" value="Unknown" />;
  const toText = (bytes: number) => `${byte(bytes).toGigabytes().value.toFixed(1)} GB`;
  // With 128 GB in total and 32 GB available, the bar stands at 100 * (128 - 32) / 128 = 75
  // percent.
  return (
    <SplitRow title="Storage" description={`${toText(available)} of ${toText(total)} are free.`}>
      <SimpleProgressBar
        percent={(100 * (total - available)) / total}
        color={colors.blue50}
        style={styles.bar}
        right={<Text variant="caption">used</Text>}
      />
    </SplitRow>
  );
};

const ExternalDisplayRow = () => {
  const dispatch = useDispatch();
  const { scaleFactor } = useSelector(selectExternalDisplay);
  // Starts from the store's factor and then follows the typing alone, so unfinished input such as
  // "1," isn't replaced by a number.
  const [text, setText] = useState(String(scaleFactor));
  const change = (typed: string) => {
    setText(typed);
    // Accepts a decimal comma as well: "1,5" becomes 1.5.
    const factor = Number(typed.replace(",", "."));
    // Lets through what is above 0 and at most 10. An empty text counts as 0, and letters give
    // NaN, which fails both comparisons, so in either case the display keeps its last factor.
    if (factor > 0 && factor <= 10) dispatch(updateExternalDisplayScaleFactor(factor));
  };
  return (
    <SplitRow title="Screen for guests" description="How much larger things are there.">
      <TextInput
        label="Scale factor"
        value={text}
        inputMode="decimal"
        onChangeText={change}
        style={styles.input}
      />
    </SplitRow>
  );
};

const styles = StyleSheet.create({ bar: { marginHorizontal: 8 }, input: { width: 150 } });

export default SystemInfo;
