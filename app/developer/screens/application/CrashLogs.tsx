/*
 * Lists the crash logs of an Android device beside the text of the chosen one. The names are read
 * once, when the screen appears, and a log's text only when its row is pressed. Other platforms
 * and an empty list get a notice instead of the two panes.
 */
import { useEffect, useState } from "react";
import { FlatList, ScrollView, StyleSheet, View } from "react-native";
import { EmptyState, ListItem, Text, useAppTheme } from "../../../components";
import { attempt } from "../../../core/async/attempt";
import { fromSeconds } from "../../../core/time";
import { CRASH_LOGS_DIR } from "../../../platform/crashReporter";
import { device } from "../../../platform/device";
import { files } from "../../../platform/files";

/** The latest first, since names begin with the time. */
const readNames = async (): Promise<readonly string[]> =>
  (await files.isFolder(CRASH_LOGS_DIR)) ? [...(await files.list(CRASH_LOGS_DIR))].reverse() : [];

/**
 * Takes the seconds since 1970 from the name: "crash-1700000000.txt" gives 1700000000, which is
 * 11/14/2023 22:13:20 in UTC. A name of another form is shown as it is.
 */
const getLabel = (name: string): string => {
  const seconds = /crash-(\d+)\.txt/.exec(name)?.[1];
  return seconds === undefined ? name : fromSeconds(Number(seconds)).format("MM/DD/YYYY HH:mm:ss");
};

const CrashLogs = () => {
  const { colors } = useAppTheme();
  const [names, setNames] = useState<readonly string[]>([]);
  const [opened, setOpened] = useState<{ readonly name: string; readonly text: string }>();
  // The "void" keeps the promise from being returned, since React takes an effect's return value
  // for its cleanup.
  useEffect(() => void attempt("CRASH_LOGS_NOT_READ", async () => setNames(await readNames())), []);
  // Name and text are set together after the reading, so the marked row and the text shown belong
  // to the same log. Until then the former log stays open.
  const open = (name: string) =>
    attempt("CRASH_LOG_NOT_READ", async () =>
      setOpened({ name, text: await files.readText(`${CRASH_LOGS_DIR}/${name}`) }),
    );
  // Stands below the hooks, which have to run on each platform alike.
  if (device.info.platform !== "android")
    return (
      <EmptyState
        icon="android"
        header="Only available on Android"
        caption="Talk to the engineers to request support on other platforms."
      />
    );
  // Also what is seen while the names are still being read, as the list starts empty.
  if (names.length === 0)
    return (
      <EmptyState
        icon="bug-outline"
        header="No crash logs found"
        caption="Logs can be viewed here after a crash occurs."
      />
    );
  return (
    <View style={styles.panes}>
      <FlatList
        style={[styles.list, { borderColor: colors.divider }]}
        data={names}
        renderItem={({ item: name }) => (
          <ListItem title={getLabel(name)} selected={name === opened?.name} onPress={() => void open(name)} />
        )}
      />
      {opened ? (
        <ScrollView style={styles.details} contentContainerStyle={styles.text}>
          <Text selectable variant="body2">
            {opened.text}
          </Text>
        </ScrollView>
      ) : (
        <EmptyState icon="book-alert-outline" caption="Select a log to view the details" />
      )}
    </View>
  );
};

/**
 * The list takes 40% of the width up to 200: a width of 400 gives it 160, and from 500 on it stays
 * at 200.
 */
const styles = StyleSheet.create({
  panes: { flex: 1, flexDirection: "row" },
  list: { flexGrow: 0, width: "40%", maxWidth: 200, borderRightWidth: 1 },
  details: { flex: 1 },
  text: { padding: 16 },
});

export default CrashLogs;
