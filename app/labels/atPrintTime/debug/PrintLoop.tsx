/*
 * Lays out the tab that prints over and over: printers, memory and the interval on one side, the
 * queues and the start button on the other. PrintLoop owns the interval. Intervals changes it, and
 * RunButton passes it to usePrintLoop, which runs the loop and reports accepted prints. The queues
 * are read from the store.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Button, Heading, IconButton, useAppTheme, usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import { motion } from "../../../components/theme/motion";
import { MemoryUsageCard } from "../../../device/components/MemoryUsageCard";
import { allTasks } from "../../../peripherals/state/devices";
import { clock } from "../../../platform/clock";
import { TransitionView } from "../../../platform/transitionView";
import { PrintQueueDrawer } from "../../../printers/components/printQueue/PrintQueueDrawer";
import { DeviceManagerTaskQueueDrawer } from "../../../printers/components/tools/DeviceManagerTaskQueueDrawer";
import { PrinterSummaryCard } from "../../../printers/components/tools/PrinterSummaryCard";
import { selectPrintJobsInQueue } from "../../../printing/state/printJobs";
import { isCloudPrinter } from "../../printing/choosePrinters";
import { selectPrintersForLabelSize } from "../state/atPrintTime";
import { CustomIntervalDrawer } from "./CustomIntervalDrawer";
import { usePrintLoop } from "./usePrintLoop";

/** In milliseconds. */
const INTERVALS = [1000, 500, 200, 100, 50] as const;
/**
 * In milliseconds, for both the timer and the transition: the button grows for 50 ms and then
 * shrinks for 50 ms.
 */
const PULSE = 50;

/** Prints the labels as they are filled in, again and again. */
export const PrintLoop = () => {
  // Typed as number because a custom interval needn't be one of the presets.
  const [interval, setInterval] = useState<number>(INTERVALS[0]);
  return (
    <View style={styles.tab}>
      <ScrollView style={styles.settings} contentContainerStyle={styles.content}>
        <View style={styles.cards}>
          <Printers />
          <View style={styles.card}>
            <MemoryUsageCard />
          </View>
        </View>
        <Heading level={2} variant="h6">
          Print Interval (ms)
        </Heading>
        <Intervals interval={interval} onChange={setInterval} />
      </ScrollView>
      <View style={styles.run}>
        <Queues />
        <RunButton interval={interval} />
      </View>
    </View>
  );
};

/**
 * Cloud printers get no card. For them the callback gives false, which React doesn't draw.
 */
const Printers = () =>
  useSelector(selectPrintersForLabelSize).map(
    (printer) =>
      !isCloudPrinter(printer) && (
        <PrinterSummaryCard key={printer.id} deviceId={printer.id} style={styles.card} />
      ),
  );

interface IntervalsProps {
  /**
   * In milliseconds: a preset, or a whole number above zero with up to eight digits from the
   * drawer.
   */
  readonly interval: number;
  readonly onChange: (interval: number) => void;
}

const Intervals = ({ interval, onChange }: IntervalsProps) => {
  const { showPortalAsync } = usePromisePortal();
  // Derived from the number and not stored, so a typed 200 selects the preset 200, while 300
  // selects the last chip, which then reads "Custom (300ms)".
  const isPreset = INTERVALS.some((preset) => preset === interval);
  const choose = async () => {
    // The drawer starts with the current interval and gives it back if no usable number is
    // entered, so onChange then changes nothing.
    const { cancelled, data } = await showPortalAsync(CustomIntervalDrawer, { defaultValue: interval });
    if (!cancelled) onChange(data);
  };
  return (
    <View style={styles.chips}>
      {INTERVALS.map((preset) => (
        <Chip key={preset} selected={preset === interval} onPress={() => onChange(preset)}>
          {String(preset)}
        </Chip>
      ))}
      <Chip selected={!isPreset} allowPressWhenSelected onPress={() => void choose()}>
        {isPreset ? "Custom" : `Custom (${interval}ms)`}
      </Chip>
    </View>
  );
};

const Queues = () => {
  const { showPortal } = usePromisePortal();
  const tasks = useSelector(allTasks).length;
  // This selector already gives a number, unlike the one for the tasks, whose list is counted
  // here.
  const jobs = useSelector(selectPrintJobsInQueue);
  return (
    <View>
      <Button
        asLink
        onPress={() => showPortal(DeviceManagerTaskQueueDrawer)}
      >{`Task Queue (${tasks})`}</Button>
      <Button asLink onPress={() => showPortal(PrintQueueDrawer)}>{`Print Queue (${jobs})`}</Button>
    </View>
  );
};

/** A button that swells for a moment with each accepted print. */
const RunButton = ({ interval }: Pick<IntervalsProps, "interval">) => {
  const { colors } = useAppTheme();
  const [isSwollen, setIsSwollen] = useState(false);
  // The hook and the swelling live in this component, so a pulse redraws the button and leaves the
  // cards and queues alone.
  const { isRunning, toggle } = usePrintLoop(interval, () => {
    setIsSwollen(true);
    clock.setTimeout(() => setIsSwollen(false), PULSE);
  });
  return (
    <TransitionView style={[styles.pulse, isSwollen && styles.swollen]}>
      <IconButton
        iconName={isRunning ? "stop" : "play"}
        accessibilityLabel={isRunning ? "Stop the print loop" : "Start the print loop"}
        size={48}
        color={isRunning ? colors.white1 : colors.textInverted}
        onPress={toggle}
        style={[styles.button, { backgroundColor: isRunning ? colors.red500 : colors.green700 }]}
      />
    </TransitionView>
  );
};

/**
 * Stands below the components that use it, which works because they read it when they are drawn,
 * after the module has run. "swollen" sets just the transform that "pulse" animates, so taking it
 * away animates the way back too.
 */
const styles = StyleSheet.create({
  tab: { flex: 1, flexDirection: "row" },
  settings: { flex: 1 },
  content: { padding: 16, gap: 8 },
  cards: { flexDirection: "row", flexWrap: "wrap", alignItems: "flex-start", gap: 16 },
  // Two cards fit beside each other on the smallest tablet.
  card: { minWidth: 260, flexBasis: 260, flexGrow: 1 },
  chips: { flexDirection: "row", flexWrap: "wrap" },
  run: { width: 180, alignItems: "center", gap: 16, paddingVertical: 8 },
  button: { width: 96, height: 96, borderRadius: 48 },
  pulse: motion({
    transitionProperty: "transform",
    transitionDuration: `${PULSE}ms`,
    transitionTimingFunction: "linear",
  }),
  swollen: { transform: [{ scale: 1.1 }] },
});
