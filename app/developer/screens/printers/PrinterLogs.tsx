/*
 * Lists the exchanges that `PrinterLogQueue` holds for the printer in the path, with a search, a
 * switch for the recording and a way to clear them. The queue lives outside React, so the screen
 * keeps no copy: it reads the queue on each render and redraws when the queue reports a change or
 * a button here has made one. `describe` turns an exchange into the two texts that are both
 * searched and shown, and a press on a row opens the whole exchange.
 */
import { useEffect, useReducer, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { Button, Divider, EmptyState, ListItem, TextInput, usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import { getErrorMessage } from "../../../core/text/errorMessage";
import { fromSeconds } from "../../../core/time";
import { describeMessages } from "../../../peripherals/deviceManager/messages";
import { type Exchange, PrinterLogQueue } from "../../../peripherals/deviceManager/printerLogQueue";
import { hexArrayToString } from "../../../peripherals/hexText";
import { withoutFraming } from "../../../peripherals/zebra/framing";
import { useParams } from "../../../router";
import { PrinterLogDetails } from "./PrinterLogDetails";

/** The sent command and its answer as text. */
const describe = ({ messages, response = [], error }: Exchange) => {
  // Each result carries its data as pieces of hex, which are joined to text before the framing
  // goes. Several results make several lines.
  const answer = response.map((result) => withoutFraming(hexArrayToString(result?.data))).join("\n");
  // An error outranks any answer. With neither, the command counts as sent.
  return {
    question: describeMessages(messages),
    outcome: error ? `Failed: ${getErrorMessage(error)}` : answer || "Sent",
  };
};

/** Everything that was sent to a printer since somebody has switched the recording on, the newest first. */
const PrinterLogs = () => {
  const { id = "" } = useParams<"id">();
  const { showPortal } = usePromisePortal();
  // The count itself is never read; a new number just makes React render, and so read the queue,
  // again.
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  // What `subscribe` returns becomes the cleanup of the effect.
  useEffect(() => PrinterLogQueue.subscribe(redraw), []);
  const [search, setSearch] = useState("");
  const isRecording = !PrinterLogQueue.getIsPaused();
  // An empty search keeps all rows, as every text includes the empty string.
  const wanted = search.trim().toLowerCase();
  const rows = PrinterLogQueue.getLogs(id)
    .map((log) => ({ log, ...describe(log) }))
    .filter(({ question, outcome }) => `${question} ${outcome}`.toLowerCase().includes(wanted));
  // Pausing and resuming take no id, so the switch isn't for this printer alone, unlike Clear.
  const toggle = () => {
    if (isRecording) PrinterLogQueue.pause();
    else PrinterLogQueue.resume();
    // Redraws by itself, so the chip is right whether or not the queue tells its subscribers about
    // this.
    redraw();
  };
  const clear = () => {
    PrinterLogQueue.clear(id);
    redraw();
  };
  return (
    <View style={styles.page}>
      <View style={styles.controls}>
        <View style={styles.search}>
          <TextInput label="Search" value={search} onChangeText={setSearch} />
        </View>
        <Chip selected={isRecording} allowPressWhenSelected onPress={toggle}>
          Record
        </Chip>
        <Button asLink onPress={clear}>
          Clear
        </Button>
      </View>
      <Divider />
      <FlatList
        data={rows}
        keyExtractor={(_, index) => String(index)}
        ItemSeparatorComponent={Divider}
        renderItem={({ item: { log, question, outcome } }) => (
          <ListItem
            title={question}
            description={`${fromSeconds(log.timestamp).format("h:mm:ss a")} · ${outcome}`}
            onPress={() => showPortal(PrinterLogDetails, { log })}
          />
        )}
        ListEmptyComponent={
          <EmptyState
            header="No logs"
            caption={
              isRecording
                ? "What is sent to the printer shows here."
                : "Switch on Record to see what is sent."
            }
          />
        }
      />
    </View>
  );
};

export default PrinterLogs;

const styles = StyleSheet.create({
  page: { flex: 1, minHeight: 0 },
  controls: { flexDirection: "row", alignItems: "flex-end", gap: 8, padding: 16 },
  search: { flex: 1 },
});
