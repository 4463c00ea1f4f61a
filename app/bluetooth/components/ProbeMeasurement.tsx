/*
 * Draws the state of the probe and steers the probe's tasks, with the store between the two. On
 * mounting, the panel starts the manager and tells it the unit of the item; readings come back
 * through `selectProbeStatus`. Header, prompt and shown value are all derived from that one
 * status, so they can't disagree about the moment they describe. A tap on the card opens the
 * dialog for choosing another probe.
 */
import { useEffect, useRef, useState } from "react";
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { shallowEqual, useDispatch, useSelector } from "react-redux";
import {
  type AppTheme,
  Icon,
  layoutMetrics,
  Text,
  typography,
  useAppTheme,
  useDynamicStyleSheet,
  usePromisePortal,
  useStylesheet,
} from "../../components";
import { FindDevices } from "../../components/FindDevices";
import { FOCUS_RING_INSIDE } from "../../components/theme";
import { type FollowUp, logLists } from "../../core/logging";
import { t } from "../../core/translator";
import { PROBE_STABILIZATION_TIME } from "../../listEngine/logEvents";
import { getRangesForItemTemplate, UNIT_TYPES, type UnitType } from "../../listEngine/measurement";
import type { ProbeItem } from "../probes/Probe";
import {
  startProbeManager,
  stopProbeManager,
  triggerProbeAction,
  updateTemperatureType,
} from "../state/probeActions";
import { selectIsAutoRecordOn } from "../state/probeRules";
import { bySize } from "./bySize";
import {
  getHeader,
  getPrompt,
  getShownValue,
  isProbeReadingNotAvailable,
  type ProbeStatus,
  selectProbeStatus,
} from "./probeStatus";
import { ProgressBar } from "./ProgressBar";
import { SelectProbeModal } from "./SelectProbeModal";
import { Temperature } from "./Temperature";
import { TemperatureRange } from "./TemperatureRange";

interface Props {
  /** The item that is measured. Missing on the screen of the thermometer, which has none. */
  readonly selectedRecord?: ProbeItem | null;
}

/**
 * The panel that shows what a probe measures. The modules in `probeManagerModules` have to be loaded around it. Their
 * tasks work while the panel is on screen.
 */
export const ProbeMeasurement = ({ selectedRecord }: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const styles = useDynamicStyleSheet(sheet);
  const sizes = useStylesheet(SIZES);
  const { colors } = useAppTheme();
  // Compared field by field, so that a new status object with the same fields doesn't draw the
  // panel again.
  const status = useSelector(selectProbeStatus, shallowEqual);
  // Without an item, template and unit are undefined. The helpers below have to cope with that,
  // and `useProbeManager` then falls back to a unit of its own.
  const template = selectedRecord?.itemTemplate;
  const unit = template?.unit;
  useProbeManager(unit);

  const header = getHeader(status);
  const prompt = getPrompt(status, unit);
  // Follows the same prompt that is shown, so the logged time runs from the first drawing with
  // "runs" to the first with "ended".
  useStabilizationLog(prompt.stabilization, status);
  const shown = getShownValue(status, unit);
  // Ranges and the auto record line are left out while there is no reading, as they would have
  // nothing to refer to.
  const isAvailable = !isProbeReadingNotAvailable(status);
  return (
    <View style={styles.page}>
      <ScrollView style={styles.card} contentContainerStyle={styles.content}>
        <Pressable
          role="button"
          aria-label={t("Select Probe")}
          onPress={() => void showPortalAsync(SelectProbeModal)}
          style={styles.cover}
        />
        <View style={styles.readings}>
          <View style={layout.line}>
            <Icon name={header.icon} color={colors[header.color]} />
            <Text role="status" style={[sizes.header, { color: colors[header.color] }]}>
              {header.text}
            </Text>
          </View>
          <Temperature temperature={shown.value} unit={shown.unit} />
          <Text role="status" style={[sizes.actionStatus, styles.actionStatus]}>
            {prompt.text}
          </Text>
          {prompt.hint && (
            <Text role="status" style={[sizes.header, styles.hint]}>
              {prompt.hint}
            </Text>
          )}
          {prompt.mustBeChosen && (
            <View style={styles.choice}>
              <FindDevices kind="probe" />
            </View>
          )}
          <ProgressBar />
          {isAvailable && <Ranges item={selectedRecord} status={status} />}
          {isAvailable && <AutoRecord />}
        </View>
      </ScrollView>
    </View>
  );
};

/**
 * Ties the manager to the life of the panel. The first effect depends on `dispatch` alone, so
 * another item changes the unit without a restart. Start has to come before the unlock, and
 * unmounting stops the manager. Effects run in the order they are written, so the unit is sent
 * after the start.
 */
function useProbeManager(unit: string | null | undefined): void {
  const dispatch = useDispatch();
  useEffect(() => {
    dispatch(startProbeManager());
    dispatch(triggerProbeAction("unlockTemperature"));
    return () => void dispatch(stopProbeManager());
  }, [dispatch]);
  // Keeps the last unit for an item without one, so that the probe isn't changed.
  const [wanted, setWanted] = useState(unit ?? UNIT_TYPES.FAHRENHEIT);
  // Setting state while drawing makes React draw again at once, before effects run, so the effect
  // below sees only the new unit. The comparison keeps this from looping. After an item in TPM,
  // one without a unit leaves `wanted` at TPM and nothing is dispatched; if the very first item
  // has none, Fahrenheit is used.
  if (unit && unit !== wanted) setWanted(unit);
  // `void` drops what `dispatch` returns, since React would take a returned value for a cleanup
  // function.
  useEffect(() => void dispatch(updateTemperatureType(wanted as UnitType)), [dispatch, wanted]);
}

/** Logs how long probes take to settle. */
function useStabilizationLog(
  stabilization: "runs" | "ended" | undefined,
  { serial, info }: ProbeStatus,
): void {
  // The open log entry of the measurement that runs, or null. It sits in a ref because changing it
  // needn't draw anything.
  const log = useRef<FollowUp>(null);
  useEffect(() => {
    // The effect also runs again when `serial` or `info` changes in the middle of a measurement.
    // `??=` keeps the first entry then, so that the time is counted from the real beginning.
    if (stabilization === "runs") log.current ??= logLists(PROBE_STABILIZATION_TIME, { serial, ...info });
    // With `undefined` the entry stays open, and a later "runs" carries on with it instead of
    // opening a second one.
    if (stabilization !== "ended") return;
    // Does nothing if "ended" comes without a "runs" before it, as when the panel opens on a probe
    // that has already settled.
    log.current?.(`${PROBE_STABILIZATION_TIME} finish`, { serial, ...info });
    // Without this, the next measurement would be added to the finished entry, because `??=` would
    // find it still there.
    log.current = null;
  }, [stabilization, serial, info]);
}

interface RangesProps {
  readonly item: ProbeItem | null | undefined;
  readonly status: ProbeStatus;
}

/**
 * A range in TPM gets the oil value to compare with, every other one the temperature. A range
 * without a unit is labelled with the unit that the probe uses now.
 */
const Ranges = ({ item, status: { temperature, tpm, currentTemperatureType } }: RangesProps) => {
  const ranges = getRangesForItemTemplate(item?.itemTemplate ?? {});
  const [first] = ranges;
  // The first range decides whether anything is drawn. `== null` covers a missing range, a missing
  // limit and null alike, but lets 0 pass: a range with `min` 0 and no `max` is shown.
  if (first?.min == null && first?.max == null) return null;
  return (
    <View>
      {ranges.map(({ min, max, unit }, index) => (
        <TemperatureRange
          key={index}
          minValue={min}
          maxValue={max}
          temperature={unit === UNIT_TYPES.TPM ? tpm : temperature}
          type={unit ?? currentTemperatureType}
        />
      ))}
    </View>
  );
};

/** Only shows whether values are recorded without a tap. `probeRules` decides when. */
const AutoRecord = () => {
  const { colors } = useAppTheme();
  const sizes = useStylesheet(SIZES);
  const isOn = useSelector(selectIsAutoRecordOn);
  const color = isOn ? colors.error : colors.textMuted;
  return (
    <View style={[layout.line, sizes.autoRecord]}>
      <Icon name={isOn ? "record" : "pause"} color={color} />
      <Text style={[sizes.autoRecordText, { color }]}>
        {isOn ? t("Auto record on") : t("Auto record off")}
      </Text>
    </View>
  );
};

/**
 * Text styles and margins for each size of the display. The three sizes have the same keys, since
 * the panel reads them without asking which size applies. `landscape` sets only the margin, where
 * height is scarce: 8 instead of 16 to 32.
 */
const SIZES = bySize({
  small: {
    header: typography.caption,
    actionStatus: typography.subtitle1,
    autoRecordText: typography.subtitle2,
    autoRecord: { marginVertical: 16 },
  },
  medium: {
    header: typography.body2,
    actionStatus: typography.h6,
    autoRecordText: typography.subtitle1,
    autoRecord: { marginVertical: 24 },
  },
  large: {
    header: typography.subtitle1,
    actionStatus: typography.h5,
    autoRecordText: typography.h6,
    autoRecord: { marginVertical: 32 },
  },
  landscape: { autoRecord: { marginVertical: 8 } },
});

/**
 * Needs no colours, so it is made once, outside the themed sheet.
 */
const layout = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 8 },
});

/**
 * A function of the theme, so that the colours change with it. `cover`, `readings` and `choice`
 * belong together: `readings` lies on top but passes taps down to `cover`, and `choice` takes them
 * back for its button. If `readings` caught taps, pressing the temperature would no longer open
 * the dialog.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    page: { flex: 1, paddingTop: 10, backgroundColor: colors.background },
    card: {
      flex: 1,
      borderTopLeftRadius: layoutMetrics.borderRadius.med,
      borderTopRightRadius: layoutMetrics.borderRadius.med,
      backgroundColor: colors.surface,
      boxShadow: "0 3px 10px #00000029",
    },
    content: { flexGrow: 1, justifyContent: "center", padding: 8 },
    // Lies behind the readings, so that screen readers find those too.
    cover: { position: "absolute", inset: 0, ...FOCUS_RING_INSIDE },
    readings: { alignItems: "center", pointerEvents: "none" },
    actionStatus: { marginTop: 8, textAlign: "center", textTransform: "uppercase", color: colors.primary },
    hint: { textAlign: "center", color: colors.textMuted },
    // Takes taps in the middle of what lets them through.
    choice: { marginTop: 16, pointerEvents: "auto" },
  });
