/*
 * Takes the id and name of a new sensor, by scanning, picking from those nearby or typing, and
 * creates it on the server. The entries live in `setup`, which the parent owns and `onChange`
 * updates, while this page keeps only what is open and which id was sent last. That id matters
 * after a lost answer: the sensor may then exist already and must not be reported as somebody
 * else's. With a template the way leads on to the installation guide, without one out of the
 * set-up.
 */
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useDispatch } from "react-redux";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import {
  Button,
  Divider,
  EmptyState,
  ROWS_COLUMN,
  Text,
  TextInput,
  usePromisePortal,
} from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { getContextInfo } from "../../../core/context";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { isAnswerLost } from "../../../http/isAnswerLost";
import { useHistory, useIsStillHere, useLeaving } from "../../../router";
import { CancelSaveButtons } from "../../components/CancelSaveButtons";
import { findSensor, type KnownSensors } from "../../components/scanning/sensorLabel";
import { SensorScanner } from "../../components/scanning/SensorScanner";
import { SensorsLoadingCover } from "../../components/SensorsLoadingCover";
import { isValidName } from "../../devices";
import { GUIDES } from "../../paths";
import { selectMayAddDevices } from "../../rights";
import { clearSensorTemplate, type selectSensorTemplate } from "../../state/sensorTemplate";
import type { AddSensorPage_online_createSensorDevices_Mutation as Mutation } from "./__generated__/AddSensorPage_online_createSensorDevices_Mutation.graphql";
import { NearbySensorRow } from "./NearbySensorRow";
import { filterNearby, type NearbySensor } from "./nearbySensors";
import { explainAddError, getInactiveText, isInactiveSensor } from "./sensorErrors";
import { SensorIdField } from "./SensorIdField";
import { hasBegun, type Setup } from "./setup";

/**
 * Relay merges the returned fields into its store by `id`. The first sensor of the answer is also
 * what gets logged.
 */
const createSensorDevices = graphql`
  mutation AddSensorPage_online_createSensorDevices_Mutation($input: CreateSensorDevicesInput!) {
    createSensorDevices(input: $input) {
      sensorDevices {
        id
        name
        lastReadTime
        sensorTemplate {
          id
          name
        }
        userReadableId
        updateTimestamp
      }
    }
  }
`;

interface Props {
  readonly setup: Setup;
  readonly template: ReturnType<typeof selectSensorTemplate>;
  /**
   * Takes only the fields that change. Picking a sensor, for example, sets the id and `isLora` and
   * leaves a typed name alone.
   */
  readonly onChange: (changes: Partial<Setup>) => void;
  readonly sensors: KnownSensors<NearbySensor>;
  /** Leaves the set-up. */
  readonly leave: () => void;
}

/** Adds a sensor, by the id on its label and the name of the place that it measures. */
export const AddSensorPage = ({ setup, template, onChange, sensors, leave }: Props) => {
  const dispatch = useDispatch();
  const history = useHistory();
  const isStillHere = useIsStillHere();
  const { showPortal } = usePromisePortal();
  const { hardwareId, isLora, sensorTemplateId } = setup;
  // The template's name is a good start for the name of the place, except for "other", in any
  // spelling of its capitals, which would say nothing about it.
  const proposedName =
    sensorTemplateId && template && template.name.toLowerCase() !== "other" ? template.name : "";
  // The proposal applies while no name has been entered. A name that somebody has emptied is ""
  // and not null, so `??` keeps it empty instead of bringing the proposal back.
  const name = setup.name ?? proposedName;
  // The scanner opens by itself for a set-up that has not begun. Somebody who returns to a begun
  // one sees the form with their entries.
  const [isScanning, setIsScanning] = useState(!hasBegun(setup));
  const [isSearching, setIsSearching] = useState(false);
  // The id of the last attempt to save, whether or not it succeeded.
  const [sentId, setSentId] = useState("");

  const ensureMayAdd = useEnsureRight(selectMayAddDevices, t("Only people who manage sensors can add them."));
  const { save, isSaving } = useSave(
    async (commit) => {
      // Set before the request, because after a lost answer nothing else tells that this id was
      // sent from here.
      setSentId(hardwareId);
      // An empty id goes out as null. The template and its defaults are added only if one was
      // chosen, since spreading `false` adds no fields.
      const { payload, errors } = await commit<Mutation>({
        mutation: createSensorDevices,
        variables: {
          sensorDevices: [
            {
              devEUI: hardwareId.trim() || null,
              locationId: getContextInfo().locationId ?? "",
              name: name.trim(),
              ...(sensorTemplateId !== null && { sensorTemplateId, useTemplateDefaults: true }),
            },
          ],
        },
      });
      // Spreading a missing first sensor gives an empty object, so logging works even if the
      // answer lists none.
      void logSensors("sensor-added", { ...payload.sensorDevices?.[0] });
      // An answer can bring a payload and errors together. An inactive sensor reported that way
      // gets its own text instead of the promise of a first reading.
      SnackbarManager.show(
        errors.some(({ message }) => isInactiveSensor(message))
          ? getInactiveText()
          : t("%{name} was added. Its first reading can take up to 20 minutes.", { name: name.trim() }),
      );
      // Comes before the check below: the template has been used up even if the person has left
      // the page, and would otherwise be proposed for the next sensor.
      if (sensorTemplateId !== null) dispatch(clearSensorTemplate());
      // Saving takes time, and whoever has gone elsewhere by then must not be moved to another
      // page.
      if (!isStillHere()) return;
      // Without a template there is no guide to go on to. With one, `replace` keeps this page out
      // of the history, so that going back from the guide doesn't return to a form already sent.
      if (sensorTemplateId === null) leave();
      else history.replace(GUIDES.PRE_INSTALLATION_GUIDE);
    },
    {
      ensure: ensureMayAdd,
      event: "SENSOR_NOT_ADDED",
      // Goes from the general to the particular: first a lost answer, where the server gave no
      // reason, then the inactive sensor, and last any other refusal, which gets a dialog with an
      // explanation for this id.
      text: (error) => {
        if (isAnswerLost(error)) return t("The sensor could not be added. Everything is still here.");
        if (isInactiveSensor(error.message)) return getInactiveText();
        showPortal(AlertModal, {
          title: t("Sensor not added"),
          text: explainAddError(error.message, hardwareId),
        });
        // The dialog has already told what went wrong, so there is no text left to show.
        return null;
      },
      log: logSensors,
    },
  );

  // `kind` decides two things below: "IN_USE" can block saving, and "FREE" narrows the list to
  // this one sensor.
  const { kind, sensor: known } = findSensor(hardwareId, sensors, "ADD");
  // Suppose "Freezer" was sent and the answer got lost, and the list then shows that id as
  // "Freezer". Id and name both match, so saving again stays possible. Once another name is typed,
  // the sensor counts as in use.
  const wasSaved = hardwareId === sentId && known?.name === name.trim();
  // The name of another sensor with this id, which saving would change. A sensor that was just sent is no other: only
  // the answer got lost.
  const usedBy = kind === "IN_USE" && !wasSaved ? known.name : null;

  // A complete id shows its sensor, as a sign that a gateway hears it. Otherwise `filterNearby` searches, which looks
  // for letters in the names.
  const found = kind === "FREE" ? [known] : filterNearby(sensors.nearby, hardwareId);

  // Shared by the cancel button only. The scanner calls `leave` directly when nothing has been
  // entered yet.
  const cancel = useLeaving(leave);
  // Counts all sensors nearby, not just those that match the id typed so far.
  const count = sensors.nearby.length;
  return (
    <SensorsLoadingCover isLoading={isSaving}>
      <View style={styles.page}>
        <FlatList
          data={isSearching ? found : []}
          keyExtractor={({ id }) => id}
          keyboardShouldPersistTaps="handled"
          style={styles.list}
          ItemSeparatorComponent={Divider}
          ListHeaderComponent={
            <View style={styles.form}>
              <Text>
                {t(
                  "Name the sensor after the place that it measures, such as “Walk-in cooler”. Its ID is on its label.",
                )}
              </Text>
              <TextInput
                label={t("Name")}
                value={name}
                onChangeText={(text) => onChange({ name: text })}
                onFocus={() => setIsSearching(false)}
              />
              <SensorIdField
                value={hardwareId}
                error={usedBy ? t("This is the sensor of “%{name}”.", { name: usedBy }) : null}
                onChange={(id) => onChange({ hardwareId: id })}
                isSearching={isSearching}
                setIsSearching={setIsSearching}
                onFocus={() => !isLora && setIsSearching(true)}
                onScan={() => {
                  // Closes the search as well, so that after the scan the form shows without the
                  // list of nearby sensors.
                  setIsSearching(false);
                  setIsScanning(true);
                }}
              />
              {!isSearching && !isLora && count > 0 && (
                <Button asLink onPress={() => setIsSearching(true)} style={styles.count}>
                  {t({ one: "%{count} Sensor Available", other: "%{count} Sensors Available" }, { count })}
                </Button>
              )}
            </View>
          }
          ListEmptyComponent={isSearching ? <NothingNearby isSearched={hardwareId !== ""} /> : undefined}
          renderItem={({ item }) => (
            <NearbySensorRow
              sensor={item}
              onPick={(id) => {
                // Sensors in this list were heard nearby, and LoRaWAN ones aren't listed before
                // they are added. The mark of an earlier scan is therefore cleared together with
                // the id, or the field would no longer open the search.
                onChange({ hardwareId: id, isLora: false });
                setIsSearching(false);
              }}
            />
          )}
        />
        <CancelSaveButtons
          onCancel={cancel}
          onSave={() => void save()}
          isValid={isValidName(name) && hardwareId !== "" && !usedBy}
        />
      </View>
      {isScanning && (
        <SensorScanner
          purpose="ADD"
          sensors={sensors}
          onScan={(scanned) => {
            // Fills the form before the scanner closes. Cancelling instead returns to the form if
            // something has been entered, and otherwise leaves the set-up, as there is nothing to
            // go back to.
            onChange(scanned);
            setIsScanning(false);
          }}
          onManualEntry={() => setIsScanning(false)}
          onCancel={hasBegun(setup) ? () => setIsScanning(false) : leave}
        />
      )}
    </SensorsLoadingCover>
  );
};

/**
 * After a search the empty list may just mean a LoRaWAN sensor, so the text says that typing its
 * whole ID is enough. With no id typed, nothing is nearby at all, and a plain empty state is
 * shown.
 */
const NothingNearby = ({ isSearched }: { readonly isSearched: boolean }) =>
  isSearched ? (
    <View style={styles.nothing}>
      <Text>{t("No results found")}</Text>
      <Text variant="body2">
        {t("A LoRaWAN sensor is not listed before it is added. Its whole ID is enough.")}
      </Text>
    </View>
  ) : (
    <EmptyState mobile img="logo" caption={t("No results found")} />
  );

const styles = StyleSheet.create({
  page: { ...ROWS_COLUMN, flex: 1 },
  // The list doesn't grow, so that the buttons follow it at once.
  list: { flexGrow: 0 },
  form: { gap: 16, padding: 16 },
  count: { alignSelf: "flex-start" },
  nothing: { gap: 4, padding: 16 },
});
