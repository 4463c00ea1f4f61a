/*
 * Lists the label print requests that are stored for this device. The hook reads them once for a
 * device id and keeps them in the state of the component, so requests that arrive later don't
 * appear while the screen stays open. Each row then words its times and shows an error code if
 * there is one.
 */
import { useEffect, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Badge } from "../../../components/Badge";
import { Divider } from "../../../components/Divider";
import { Heading, Text } from "../../../components/Text";
import { fromSeconds, getTimeToUsingDefaultConfig } from "../../../core/time";
import { dbManager } from "../../../database";
import { selectDeviceAuthState } from "../../../state/auth/deviceAuth";
import { type CloudPrint, readCloudPrints } from "./readCloudPrints";

/** The prints at the time when the screen was opened. Undefined while they are being read. */
const useCloudPrints = (): readonly CloudPrint[] | undefined => {
  const { deviceId } = useSelector(selectDeviceAuthState);
  const [prints, setPrints] = useState<readonly CloudPrint[]>();
  useEffect(() => {
    // The cleanup turns this off, so that a read which ends late can't overwrite the prints of a
    // newer device id or reach a screen that was left.
    let isWanted = true;
    // A failed read becomes an empty list. Without the catch the prints would stay undefined, and
    // the screen would look as if it were still reading.
    void readCloudPrints(dbManager.connections.read, deviceId ?? "")
      .catch(() => [])
      .then((found) => isWanted && setPrints(found));
    // The void makes the cleanup return nothing, where the bare assignment would return false.
    return () => void (isWanted = false);
  }, [deviceId]);
  return prints;
};

/** Labels that this device was asked to print for others. */
const CloudPrinting = () => {
  const prints = useCloudPrints();
  // The list is also empty while prints is undefined, so the empty text is held back until the
  // read has ended.
  return (
    <View style={styles.fill}>
      <Heading variant="h6" style={styles.heading}>
        Recent Cloud Prints
      </Heading>
      <FlatList
        data={prints}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <CloudPrintRow print={item} />}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={prints && <Text style={styles.row}>Nothing to show</Text>}
      />
    </View>
  );
};

export default CloudPrinting;

/**
 * With no names left the join gives an empty text, which "Label not found" replaces. A missing
 * completion time reads "not yet", and a missing creation time is shown as the start of 1970.
 */
const CloudPrintRow = ({ print }: { readonly print: CloudPrint }) => {
  const { labelNames, createTime, completionTime, errorCode } = print;
  const completed = completionTime ? getTimeToUsingDefaultConfig(fromSeconds(completionTime)) : "not yet";
  return (
    <View style={styles.row}>
      <Text style={styles.name}>{labelNames.join(", ") || "Label not found"}</Text>
      <Badge size="small" label={`Created: ${fromSeconds(createTime ?? 0).format("M/D HH:mm:ss")}`} />
      <Badge size="small" label={`Completed: ${completed}`} />
      {errorCode && <Badge size="small" color="red" label={errorCode} />}
    </View>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  heading: { padding: 16 },
  row: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    gap: 8,
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
  name: { flexGrow: 1 },
});
