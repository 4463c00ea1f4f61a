/*
 * Loads a sensor with a live query and shows either its content or a form to rename it. The right
 * to view is checked first, then `QueryState` picks between the offline, empty and loaded states.
 * The parent owns `isEditing`, which also relaxes the checks for rights and connection while a
 * name is typed. The form saves with a mutation and calls `stopEditing` to get back to the
 * content.
 */
import { useState } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Text } from "../../../components";
import { LoadingLogger } from "../../../components/LoadingLogger";
import { useUnsaved } from "../../../components/useUnsaved";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { QueryState, useLatestAnswer, useLiveQuery, useSave } from "../../../graphql/client";
import { endWaiting, useHistory } from "../../../router";
import { NameForm } from "../../components/NameForm";
import { NoInternetState } from "../../components/NoInternetState";
import { SensorsLoadingCover } from "../../components/SensorsLoadingCover";
import { SensorsLocked } from "../../components/SensorsLocked";
import { LOG_INDICES, type TemperatureScale } from "../../constants";
import { selectMayAddDevices, selectMayRenameDevices, selectMayViewSensors } from "../../rights";
import type { SensorDetailsPage_online_Mutation } from "./__generated__/SensorDetailsPage_online_Mutation.graphql";
import type { SensorDetailsPage_online_Query } from "./__generated__/SensorDetailsPage_online_Query.graphql";
import { SensorContent } from "./SensorContent";

interface Props {
  readonly sensorDeviceId: string;
  readonly temperatureScale: TemperatureScale;
  /** Somebody is changing the sensor's name. */
  readonly isEditing: boolean;
  /**
   * Called after a successful save as well as on cancel.
   */
  readonly stopEditing: () => void;
}

/** The page of a sensor: how it is doing, and what it has measured. */
export const SensorDetailsPage = ({ sensorDeviceId, temperatureScale, isEditing, stopEditing }: Props) => {
  // This and the hooks below have to stay above the early return for a locked page, since
  // `isEditing` and the rights can change between renders and React needs the same hooks each
  // time.
  const query = useLiveQuery<SensorDetailsPage_online_Query>(
    graphql`
      query SensorDetailsPage_online_Query($sensorDeviceId: ID!) {
        sensorDevice(id: $sensorDeviceId) {
          id
          name
          isActive
          userReadableId
          type
          createTimestamp
          simulation
          batteryLevel
          batteryDrainVibration
          batteryDrainSignal
          signalStrength
          frequency
          model
          firmwareVersion
          readings {
            type
            value
            readingTimestamp
          }
          scenarioEvents(filter: { isCurrent: true }) {
            id
            isActive
            alertType
            readingType
            behavior
            reading
            secondReading
            value
            duration
            startTimestamp
            endTimestamp
            isInternalSystemAlert
            scenario {
              id
              isActive
              isSystemAlert
              conditionType
              window
            }
          }
          scenarios {
            id
            isActive
            readingType
            behavior
            reading
            secondReading
          }
          historyItems {
            action
            isActive
            userReadableId
            createTimestamp
          }
        }
      }
    `,
    { sensorDeviceId },
    {
      online: true,
      tables: ["SensorZone", "SensorZoneInstance", "SensorZoneInstanceReading", "ScenarioEvent"],
    },
  );
  // Undefined as long as there is no answer, which differs from the null that stands for a sensor
  // that is gone.
  const sensor = useLatestAnswer(query)?.sensorDevice;
  // Read through `useSelector`, so the page locks as soon as the right is lost, not just when it
  // is opened next.
  const mayView = useSelector(selectMayViewSensors);
  // While a name is being changed the page stays, so that a typed name isn't lost when somebody is signed out.
  if (!mayView && !isEditing) return <SensorsLocked />;
  // An inactive sensor is turned into null and so ends in the same empty text as one that isn't
  // found. An undefined sensor passes unchanged, because `undefined === false` doesn't hold. The
  // logger counts only loading without data, so a refetch behind a visible page isn't logged as
  // loading.
  return (
    <>
      <LoadingLogger
        loggerName="logSensors"
        signature={LOG_INDICES.SENSOR_DETAILS}
        isLoading={query.loading && !query.data}
      />
      <QueryState
        query={query}
        data={sensor?.isActive === false ? null : sensor}
        // A typed name isn't lost with the connection.
        needsConnection={!isEditing}
        offline={<NoInternetState onRetry={query.retry} />}
        empty={t("This sensor is no longer here.")}
      >
        {(known) =>
          isEditing ? (
            <SensorNameForm sensorDeviceId={sensorDeviceId} name={known.name ?? ""} close={stopEditing} />
          ) : (
            <SensorContent
              sensorDeviceId={sensorDeviceId}
              sensor={known}
              temperatureScale={temperatureScale}
            />
          )
        }
      </QueryState>
    </>
  );
};

/**
 * The form is mounted only while editing, so each edit begins with a fresh state.
 */
interface FormProps {
  readonly sensorDeviceId: string;
  /** The stored name. */
  readonly name: string;
  readonly close: () => void;
}

const SensorNameForm = ({ sensorDeviceId, name, close }: FormProps) => {
  const history = useHistory();
  // `name` is only the starting value. If the live query brings another name meanwhile, the typed
  // one isn't overwritten.
  const [typed, setTyped] = useState(name);
  // Decides only about the hint on replacing; renaming has a right of its own.
  const mayReplace = useSelector(selectMayAddDevices);
  // Compares the untrimmed text, so a single added space already counts as a change, and typing
  // the stored name again undoes it.
  useUnsaved(typed !== name);
  const ensureMayRename = useEnsureRight(
    selectMayRenameDevices,
    t("You do not have permission to rename this sensor."),
  );
  // The right is passed as `ensure`, so it belongs to saving: the form can be open and filled in
  // without it.
  const { save, isSaving } = useSave(
    async (commit) => {
      // The name is trimmed here and not while typing, where it would swallow the space between
      // two words: " Walk in " is sent as "Walk in". The answer selects `id` and `name`, which
      // lets Relay update the stored sensor, and with it the page, without another query.
      await commit<SensorDetailsPage_online_Mutation>({
        mutation: graphql`
          mutation SensorDetailsPage_online_Mutation($input: NameSensorDeviceInput!) {
            nameSensorDevice(input: $input) {
              sensorDevice {
                id
                name
              }
            }
          }
        `,
        variables: { sensorDeviceId, name: typed.trim() },
        online: true,
      });
      // Reached only when the commit has succeeded. After a failure the form stays mounted with
      // the typed name, as the error text below says.
      close();
      endWaiting(history);
    },
    {
      ensure: ensureMayRename,
      event: "SENSOR_NOT_RENAMED",
      text: t("The name could not be saved. It is still here."),
      log: logSensors,
    },
  );
  // With "handled", a tap on a button works while the keyboard is open; by default the first tap
  // would only close the keyboard. The cover surrounds the whole form for as long as the save
  // runs.
  return (
    <SensorsLoadingCover isLoading={isSaving}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
        <Text>{t("Alerts and lists stay with this sensor.")}</Text>
        {mayReplace && (
          <Text>{t("Were two sensors mixed up? Cancel, and choose “Replace” in the menu.")}</Text>
        )}
        <NameForm name={typed} onChange={setTyped} onSave={() => void save()} onCancel={close} />
      </ScrollView>
    </SensorsLoadingCover>
  );
};

const styles = StyleSheet.create({
  form: { width: "100%", maxWidth: 560, alignSelf: "center", gap: 16, padding: 16 },
});
