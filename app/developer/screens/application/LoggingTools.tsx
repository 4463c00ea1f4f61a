/*
 * Shows the log entries kept in memory, narrowed by log and by level, and can send the log or copy
 * a single entry. A timer fetches the entries into state, and the filters are applied at each
 * drawing, so changing a filter needs no new fetch. Turning "Show new entries" off stops the timer
 * and leaves the last fetched entries standing.
 */
import { useEffect, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { Button, Icon, IconButton, Text, useAppTheme } from "../../../components";
import { copy } from "../../../components/ClipboardWrapper";
import { MenuButton } from "../../../components/Menu";
import { SplitRow, SwitchRow } from "../../../components/settingsRows";
import { getSkarvNames, type LogEntry, recentEntries } from "../../../core/logging";
import { fromSeconds } from "../../../core/time";
import { useSave } from "../../../graphql/client";
import { clock } from "../../../platform/clock";
import { LOG_NOT_SENT, sendLog } from "../../sendLog";

/**
 * In milliseconds. It is both the pause between two looks and the divisor that turns an entry's
 * time into seconds.
 */
const SECOND = 1000;

/** Looks for new entries each second. Redrawing at each entry isn't possible, as some are written during a drawing. */
const useEntries = (isFollowing: boolean): readonly LogEntry[] => {
  // The function itself is passed, so React calls it for the first drawing only.
  const [entries, setEntries] = useState(recentEntries);
  useEffect(() => {
    // Without a timer there is nothing to clean up. When following starts again, the first look
    // comes a second later.
    if (!isFollowing) return undefined;
    const timer = clock.setInterval(
      () =>
        setEntries((before) => {
          const latest = recentEntries();
          // Compares the newest entries by identity. If they are the same, handing back the old
          // array tells React that nothing changed and spares a redraw of the list. Two empty
          // lists count as the same too, since both give undefined.
          return latest.at(-1) === before.at(-1) ? before : latest;
        }),
      SECOND,
    );
    // Runs when following is turned off and when the screen goes, so no timer outlives its use.
    return () => clock.clearInterval(timer);
  }, [isFollowing]);
  return entries;
};

/** The log since the application's start, the latest entry first. */
const LoggingTools = () => {
  const { colors } = useAppTheme();
  const [isFollowing, setIsFollowing] = useState(true);
  const [hasOnlyErrors, setHasOnlyErrors] = useState(false);
  // Undefined stands for all logs.
  const [log, setLog] = useState<string>();
  const upload = useSave(sendLog, LOG_NOT_SENT);
  const entries = useEntries(isFollowing)
    .filter((entry) => (!log || entry.log === log) && (!hasOnlyErrors || entry.level === "error"))
    .toReversed();
  // The leading undefined becomes the "All logs" choice, which takes the filter away again.
  const choices = [undefined, ...getSkarvNames()].map((name) => ({
    text: name ?? "All logs",
    iconName: name === log ? ("check" as const) : undefined,
    onPress: () => setLog(name),
  }));
  // Keys count from the oldest entry, so that rows keep theirs when a new one comes in on top. Of
  // three entries the rows have 3, 2 and 1; a fourth gets 4 and the others stay. The time alone
  // would not do, as two entries can share a millisecond.
  return (
    <FlatList
      style={{ backgroundColor: colors.surface }}
      data={entries}
      keyExtractor={(entry, place) => `${entry.time} ${entries.length - place}`}
      ListHeaderComponent={
        <>
          <SplitRow title={log ?? "All logs"} description={`${entries.length} entries`}>
            <View style={styles.actions}>
              <MenuButton accessibilityLabel="Choose a log" iconName="filter-variant" options={choices} />
              <Button
                outlined
                loading={upload.isSaving}
                disabled={upload.isSaving}
                onPress={() => void upload.save()}
              >
                Upload logs
              </Button>
            </View>
          </SplitRow>
          <SwitchRow
            name="errors"
            title="Errors only"
            value={hasOnlyErrors}
            onSwitchChange={(_name, isOn) => setHasOnlyErrors(isOn)}
          />
          <SwitchRow
            name="follow"
            title="Show new entries"
            value={isFollowing}
            onSwitchChange={(_name, isOn) => setIsFollowing(isOn)}
          />
        </>
      }
      renderItem={({ item }) => <EntryRow entry={item} />}
    />
  );
};

const EntryRow = ({ entry }: { readonly entry: LogEntry }) => {
  const { colors } = useAppTheme();
  // The time is in milliseconds while fromSeconds wants seconds: 1500 becomes 1.5, and the format
  // shows its fraction as ".500".
  const { time, log, level, signature, fields } = entry;
  // An entry without fields gives an empty text, which leaves out the third line instead of
  // showing "{}".
  const details = Object.keys(fields).length > 0 ? JSON.stringify(fields) : "";
  return (
    <View style={[styles.row, { borderColor: colors.divider }]}>
      {level === "error" && <Icon name="alert-circle-outline" color={colors.error} />}
      <View style={styles.texts}>
        <Text variant="caption" style={{ color: colors.textMuted }}>
          {`${fromSeconds(time / SECOND).format("HH:mm:ss.SSS")} ${log}`}
        </Text>
        <Text variant="body2">{signature}</Text>
        {details !== "" && (
          <Text variant="caption" numberOfLines={3} style={{ color: colors.textMuted }}>
            {details}
          </Text>
        )}
      </View>
      <IconButton
        iconName="content-copy"
        accessibilityLabel={`Copy ${signature}`}
        onPress={() => void copy(JSON.stringify(entry, null, 2))}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  actions: { flexDirection: "row", alignItems: "center", gap: 8 },
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 48,
    paddingLeft: 16,
    paddingVertical: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  texts: { flex: 1, minWidth: 0 },
});

export default LoggingTools;
