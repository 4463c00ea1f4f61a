/*
 * Offers a field for a raw command, sends its text to the printer that the path names, and shows
 * what comes back. A preset replaces the text of the field and sends nothing by itself. Send
 * passes the text on untrimmed to `useExchange`, which drops the former outcome, reports
 * `isWaiting` and then yields an answer or an error. The button stays disabled meanwhile, so one
 * exchange ends here before the next begins.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Button,
  EmptyState,
  Heading,
  Loader,
  Text,
  TextInput,
  useDimensions,
  useDynamicStyleSheet,
} from "../../../components";
import { Chip } from "../../../components/Chip";
import { PRESETS } from "./commandPresets";
import { useChosenPrinter } from "./useChosenPrinter";
import { useExchange } from "./useExchange";

/** Sends a typed command to a printer. */
const PrinterCommandTool = () => {
  const printer = useChosenPrinter();
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  const [command, setCommand] = useState("");
  // Like the other hooks, this must run on every render, so it stands above the return for a
  // missing printer and takes an empty serial then. `answer` is undefined until a command has
  // succeeded, but an empty string if the printer sent no text; the two are told apart below.
  const { send, isWaiting, answer, error } = useExchange(printer?.serial ?? "");
  if (!printer) return <EmptyState header="Printer not found" caption="It may have been removed." />;
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <View style={styles.chips}>
        {PRESETS.map((preset) => (
          <Chip key={preset.name} onPress={() => setCommand(preset.command)}>
            {preset.name}
          </Chip>
        ))}
      </View>
      <View style={[styles.exchange, !isMobile && styles.sideBySide]}>
        <View style={isMobile ? styles.part : styles.half}>
          <TextInput
            label="Command"
            multiline
            autoCapitalize="none"
            autoCorrect={false}
            spellCheck={false}
            value={command}
            onChangeText={setCommand}
            style={[styles.text, { minHeight: isMobile ? 96 : 240 }]}
          />
          <Button disabled={isWaiting || command.trim() === ""} onPress={() => void send(command)}>
            Send
          </Button>
        </View>
        <View style={isMobile ? styles.part : styles.half} aria-live="polite">
          <Heading level={2} variant="subtitle2">
            Answer
          </Heading>
          {isWaiting && <Loader />}
          {error !== undefined && <Text style={styles.error}>{error}</Text>}
          {answer !== undefined && (
            <Text variant="body2" selectable style={styles.answer}>
              {answer || "Sent. The printer says nothing to it."}
            </Text>
          )}
        </View>
      </View>
    </ScrollView>
  );
};

export default PrinterCommandTool;

/**
 * `half` shares the row equally on a wide screen; `part` takes its natural height when the two
 * stand below each other.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    page: { padding: 16, gap: 16 },
    chips: { flexDirection: "row", flexWrap: "wrap" },
    exchange: { gap: 16 },
    sideBySide: { flexDirection: "row" },
    part: { gap: 8 },
    half: { flex: 1, minWidth: 0, gap: 8 },
    text: { fontFamily: "monospace" },
    answer: { fontFamily: "monospace" },
    error: { color: colors.error },
  });
