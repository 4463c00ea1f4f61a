/*
 * Draws the form for turning alerts off and hands each edit to the parent as a new draft. It keeps
 * no draft of its own: rows open drawers, wait for the answer and pass a changed draft to
 * onChange, and a dismissed drawer changes nothing. Whether the draft repeats shapes the form: a
 * repeating one takes a single sensor and fixed alert types and has no reason, a one-time one
 * takes several sensors, chosen types and a reason. Faults and texts are worked out anew at each
 * draw.
 */
import { StyleSheet, View } from "react-native";
import { Text, TextInput, useAppTheme, usePromisePortal } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { MultiSelectDrawer, SingleSelectDrawer } from "../../../components/SelectDrawer";
import { t } from "../../../core/translator";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";
import {
  type AlertType,
  changeRepetition,
  checkRepeats,
  type Draft,
  findFaults,
  getTimeTexts,
  moveStart,
} from "./draft";
import { getRepeatTexts, RepeatSelectDrawer } from "./RepeatSelectDrawer";
import { getDaysText } from "./schedules";
import { TimeRow } from "./TimeRow";

interface Sensor {
  readonly id: string;
  readonly name: string;
}

interface Props {
  /** The sensors to choose from, all with a name. */
  readonly sensors: readonly Sensor[];
  readonly draft: Draft;
  readonly onChange: (draft: Draft) => void;
}

/**
 * Built at each draw so that the labels are translated then. The order here is also the order in
 * the row's description.
 */
const getAlertTypes = (): readonly { readonly value: AlertType; readonly label: string }[] => [
  { value: "TEMPERATURE", label: t("Temperature") },
  { value: "HUMIDITY", label: t("Humidity") },
  { value: "DISCONNECT", label: t("Connectivity") },
];

/** The form that says whose alerts are off, which ones, when and why. */
export const TurnOffAlerts = ({ sensors, draft, onChange }: Props) => {
  const { colors } = useAppTheme();
  const { showPortalAsync } = usePromisePortal();
  const { sensorIds, repetition, start, end, reason } = draft;
  const repeats = checkRepeats(draft);
  const faults = findFaults(draft);
  const alertTypes = getAlertTypes();
  // A repeating schedule is saved without alert types, so the form names the two it covers and the
  // row gets no press handler. The types in the draft are passed over here, not changed.
  const covered = repeats ? ["TEMPERATURE", "HUMIDITY"] : draft.alertTypes;

  // After the wait, draft is still the one from the draw in which the row was pressed. The answer
  // is laid over that state, so the form mustn't change while the drawer is open. The same holds
  // for the other two drawers.
  const chooseSensors = async () => {
    if (repeats) {
      // With several sensors left from a one-time draft, none is preselected. The choice replaces
      // the whole list, so Freezer and Walk-in cooler become just the one that was picked.
      const { data } = await showPortalAsync(SingleSelectDrawer<string>, {
        title: t("Select a sensor"),
        searchable: true,
        openSearchInitially: true,
        options: sensors.map(({ id, name }) => ({ value: id, label: name })),
        selected: sensorIds.length === 1 ? sensorIds[0] : null,
      });
      if (data) onChange({ ...draft, sensorIds: [data.value] });
      return;
    }
    const { data } = await showPortalAsync(MultiSelectDrawer<Sensor>, {
      title: t("Select Sensors"),
      openSearchInitially: true,
      items: sensors,
      idExtractor: ({ id }) => id,
      labelExtractor: ({ name }) => name,
      selected: sensorIds,
      buttonText: t("Apply"),
      requireSelection: true,
    });
    if (data) onChange({ ...draft, sensorIds: data });
  };
  const chooseRepetition = async () => {
    const { data } = await showPortalAsync(RepeatSelectDrawer, { selected: repetition });
    if (data) onChange(changeRepetition(draft, data));
  };
  const chooseAlertTypes = async () => {
    const { data } = await showPortalAsync(MultiSelectDrawer<(typeof alertTypes)[number]>, {
      title: t("Select Alert Types"),
      searchable: false,
      items: alertTypes,
      idExtractor: ({ value }) => value,
      labelExtractor: ({ label }) => label,
      selected: draft.alertTypes,
      buttonText: t("Apply"),
      requireSelection: true,
    });
    // The drawer hands back ids. They come from the values of alertTypes through idExtractor,
    // which is why the cast holds.
    if (data) onChange({ ...draft, alertTypes: data as readonly AlertType[] });
  };

  const [startText, endText] = getTimeTexts(draft);
  // Keeps the order in which the sensors were chosen and leaves out an id that isn't among the
  // sensors. With no name left, the row asks for a choice instead.
  const names = sensorIds.flatMap((id) => sensors.find((sensor) => sensor.id === id)?.name ?? []);
  return (
    <Drawer.Content style={styles.content}>
      <ListConfigurationItem
        icon="access-point"
        title={t("Sensors")}
        description={names.join(", ") || t("Select the sensors (required)")}
        onPress={() => void chooseSensors()}
      />
      {faults.sensors && (
        <Text role="alert" variant="body2" style={[styles.inset, { color: colors.error }]}>
          {faults.sensors}
        </Text>
      )}
      <ListConfigurationItem
        icon="replay"
        title={t("Repeat")}
        description={
          repetition.option === "specific_days"
            ? getDaysText(repetition.days)
            : getRepeatTexts()[repetition.option]
        }
        onPress={() => void chooseRepetition()}
      />
      <TimeRow
        title={t("Starts")}
        text={startText}
        type={t("start")}
        time={start}
        repeats={repeats}
        onChange={(time) => onChange(moveStart(draft, time))}
      />
      <TimeRow
        title={t("Ends")}
        text={endText}
        type={t("end")}
        time={end}
        repeats={repeats}
        fault={faults.end}
        onChange={(time) => onChange({ ...draft, end: time })}
      />
      <ListConfigurationItem
        icon="bell-off-outline"
        title={t("Alert types")}
        description={alertTypes
          .filter(({ value }) => covered.includes(value))
          .map(({ label }) => label)
          .join(", ")}
        onPress={repeats ? undefined : () => void chooseAlertTypes()}
      />
      {!repeats && (
        <View style={styles.inset}>
          <TextInput
            multiline
            label={t("Reason (optional)")}
            value={reason}
            maxLength={LONGEST_REASON}
            onChangeText={(text) => onChange({ ...draft, reason: text })}
          />
        </View>
      )}
    </Drawer.Content>
  );
};

/**
 * The most characters the text field accepts. It can stand below the component because it is read
 * when the form is drawn, after the module has loaded.
 */
const LONGEST_REASON = 300;

const styles = StyleSheet.create({
  content: { padding: 0, gap: 0 },
  inset: { padding: 16 },
});
