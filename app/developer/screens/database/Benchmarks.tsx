/*
 * Starts a benchmark of the database and shows its figures as they arrive. startBenchmark reports
 * parts of the results through a callback, the screen merges them into its state, and SuiteResults
 * draws the default and the quick way of writing next to each other. An AbortController lives as
 * long as the screen is mounted, and its signal is handed to the run, so that leaving the page can
 * end it. useSave wraps the run and tells whether it is still going.
 */
import { useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { type AppTheme, Button, Heading, Loader, Text, useDynamicStyleSheet } from "../../../components";
import { useSave } from "../../../graphql/client";
import { type BenchmarkResults, startBenchmark } from "./startBenchmark";

/**
 * The label is also the key of its row, so it must be unique within one suite.
 */
type Figures = readonly (readonly [label: string, value: string | number])[];

/**
 * A result is undefined until its test has reported. getFigures is called for results without an
 * error, so it can count on measured values.
 */
interface Suite<Result> {
  readonly title: string;
  readonly byDefault?: Result;
  readonly quick?: Result;
  readonly getFigures: (result: Result) => Figures;
}

/**
 * One decimal is kept: 1234 becomes "1.2 s".
 */
const seconds = (milliseconds: number): string => `${(milliseconds / 1000).toFixed(1)} s`;

/** The results of one test for both kinds of writing. */
const SuiteResults = <Result extends { readonly error?: string }>({
  title,
  byDefault,
  quick,
  getFigures,
}: Suite<Result>) => {
  const styles = useDynamicStyleSheet(sheet);
  // Draws one of three states: the error, the figures, or just the header while there is no
  // result. The comparison with undefined makes even an empty error text count as an error. The
  // group's label joins title and name, as in "Simple inserts, Default", because the same figures
  // appear in several groups.
  const draw = (name: string, hint: string, result: Result | undefined) => (
    <View role="group" aria-label={`${title}, ${name}`} style={styles.result}>
      <View style={styles.resultHeader}>
        <Text variant="subtitle2">{name}</Text>
        <Text variant="caption" style={styles.muted}>
          {hint}
        </Text>
      </View>
      {result?.error !== undefined ? (
        <Text variant="body2" style={styles.error}>
          {result.error}
        </Text>
      ) : (
        result &&
        getFigures(result).map(([label, value]) => (
          <View key={label} style={styles.figure}>
            <Text variant="body2" style={styles.muted}>
              {label}
            </Text>
            <Text variant="body2">{value}</Text>
          </View>
        ))
      )}
    </View>
  );
  return (
    <View style={styles.suite}>
      <Heading variant="h6">{title}</Heading>
      <View style={styles.results}>
        {draw("Default", "As people's entries: survives a power cut", byDefault)}
        {draw("Quick", "As the server's rows, which can come again", quick)}
      </View>
    </View>
  );
};

/** Measures how fast the location's database is on this device. */
const Benchmarks = () => {
  const styles = useDynamicStyleSheet(sheet);
  // Not emptied by a new start, so the figures of an earlier run stay until new ones replace them.
  const [results, setResults] = useState<BenchmarkResults>({});
  // A ref, because the run needs the controller but nothing drawn depends on it.
  const leaving = useRef<AbortController>(null);
  useEffect(() => {
    // Made in the effect and not while drawing, as an aborted controller can't be used again and a
    // new mount needs a fresh one.
    const controller = new AbortController();
    leaving.current = controller;
    return () => controller.abort();
  }, []);
  // While isRunning is set, a loader takes the place of the Start button, so a second run can't be
  // started beside the first.
  const { save: start, isSaving: isRunning } = useSave(
    async () => {
      // The ref is null until the effect has run. The update builds on the state before it, so a
      // report with one result keeps those that came earlier.
      if (leaving.current)
        await startBenchmark(
          (result) => setResults((before) => ({ ...before, ...result })),
          leaving.current.signal,
        );
    },
    { event: "BENCHMARK_FAILED", text: "The database could not be measured." },
  );
  // Undefined until the run has reported it, and the line about SQLite is left out for so long.
  const { state } = results;
  // The durations come in milliseconds and pass through seconds(), while counts and rates are
  // shown as they come.
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <View style={styles.start}>
        <Text style={styles.explanation}>
          Writes and reads a table of its own in the location's database, for about a minute. Leaving this
          page ends it.
        </Text>
        {isRunning ? (
          <Loader containerStyle={styles.running} />
        ) : (
          <Button icon="play" onPress={() => void start()}>
            Start
          </Button>
        )}
      </View>
      {state && (
        <Text variant="body2">
          SQLite {state.sqliteVersion}, journal mode {state.journalMode}
        </Text>
      )}
      <SuiteResults
        title="Simple inserts"
        byDefault={results.simpleSqliteDefault}
        quick={results.simpleSqliteQuick}
        getFigures={({ count, duration, iops }) => [
          ["Rows", count],
          ["Time", seconds(duration)],
          ["Per second", iops],
        ]}
      />
      <SuiteResults
        title="Writes and reads"
        byDefault={results.readWriteDefault}
        quick={results.readWriteQuick}
        getFigures={({ count, writeDuration, writeIops, readDuration, readIops }) => [
          ["Rows", count],
          ["Writing", seconds(writeDuration)],
          ["Writes per second", writeIops],
          ["Reading", seconds(readDuration)],
          ["Reads per second", readIops],
        ]}
      />
    </ScrollView>
  );
};

export default Benchmarks;

/**
 * Two results stand side by side from a page width of 528: twice the basis of 240, the gap of 16
 * and the padding of 16 on both sides. Below that they wrap. The header's radius of 7 is the
 * frame's 8 less its border of 1, so that the grey follows the inside of the corner.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    page: { flex: 1, backgroundColor: colors.surface },
    content: { gap: 24, padding: 16 },
    start: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 16 },
    explanation: { flexGrow: 1, flexShrink: 1, flexBasis: 280 },
    running: { flexGrow: 0, minHeight: 48, paddingHorizontal: 24 },
    suite: { gap: 8 },
    results: { flexDirection: "row", flexWrap: "wrap", gap: 16 },
    result: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 240,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: colors.divider,
    },
    resultHeader: {
      padding: 12,
      borderTopLeftRadius: 7,
      borderTopRightRadius: 7,
      backgroundColor: colors.gray100,
    },
    figure: {
      flexDirection: "row",
      justifyContent: "space-between",
      gap: 8,
      paddingHorizontal: 12,
      paddingVertical: 8,
    },
    muted: { color: colors.textMuted },
    error: { padding: 12, color: colors.error },
  });
