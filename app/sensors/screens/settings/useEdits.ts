import { useState } from "react";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { confirm } from "../../../components/confirm";
import { useStable } from "../../../components/useStable";
import { logSensors } from "../../../core/logging";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { t } from "../../../core/translator";
import {
  type Commit,
  fetchQueryData,
  getCurrentModeInput,
  onlineEnvironment,
  useSave,
} from "../../../graphql/client";
import { createQueue } from "../../../platform/createQueue";
import { selectMayEditAlerts } from "../../rights";
import type { SensorSettings_online_sensor_Query as SensorQuery } from "./__generated__/SensorSettings_online_sensor_Query.graphql";
import type { Change } from "./rules/changes";
import { type Sensor, toSensor } from "./rules/rules";
import { sensorQuery } from "./SensorSettings";

/** A setting of a rule or sensor, or a rule as a whole. */
export type Setting =
  | "alertType"
  | "behavior"
  | "conditionType"
  | "duration"
  | "listTemplates"
  | "reading"
  | "secondReading"
  | "readingType"
  | "reminder"
  | "roles"
  | "window"
  | "rule"
  | "simulation"
  | "template";

interface Edit {
  readonly sensorId: string;
  /** The id of the rule or sensor whose setting is changed. */
  readonly subjectId: string;
  readonly setting: Setting;
  /** Changes the sensor on screen at once. Missing where the result isn't known before. */
  readonly change?: Change<Sensor>;
  /** Shows the change only once the server has made it. */
  readonly waits?: boolean;
  /** Takes several requests. The sensor alone doesn't tell whether all of them were carried out. */
  readonly isStepwise?: boolean;
  /** Gets the sensor as the server has it by then, or null if it is gone. */
  readonly write: (commit: Commit, sensor: Sensor | null) => Promise<unknown>;
}

/** Reads the sensor anew, which also updates the screen, since all queries read from one store. */
const readSensor = async (id: string): Promise<Sensor | null> => {
  const variables = { id, mode: getCurrentModeInput() };
  const data = await fetchQueryData<SensorQuery>(onlineEnvironment, sensorQuery, variables);
  return data?.sensorDevice ? toSensor(data.sensorDevice) : null;
};

const askToTryAgain = (): Promise<boolean> =>
  confirm({
    title: t("Unable to save changes"),
    text: t("Check your internet connection and try again."),
    cancelText: t("Discard Changes"),
    confirmText: t("Try again"),
    isHarmless: true,
  });

/**
 * Saves changes of the settings. A change shows at once, on top of what the server has, until that has answered. So a
 * change that fails disappears by itself, and takes no other with it. Changes are saved one after another, each based
 * on the sensor as it then is. `askAnew` is called when that could not be read.
 */
export const useEdits = (askAnew: () => void) => {
  const [edits, setEdits] = useState<readonly Edit[]>([]);
  const [inTurn] = useState(createQueue);
  const ensureMayEdit = useEnsureRight(
    selectMayEditAlerts,
    t("You do not have permission to change alerts."),
  );

  const carryOut = async (commit: Commit, { change, isStepwise, sensorId, write }: Edit): Promise<void> => {
    const read = async () => {
      try {
        return await readSensor(sensorId);
      } catch (error) {
        askAnew();
        throw error;
      }
    };
    const latest = await read();
    try {
      await write(commit, latest);
    } catch (error) {
      // The server may have made the change though its answer got lost.
      const sensor = await read().catch(() => null);
      if (change && !isStepwise && sensor && isDeepEqual(change(sensor), sensor)) return;
      throw error;
    }
    await read().catch(() => null);
  };

  const { save } = useSave(
    async (commit, edit: Edit) => {
      setEdits((others) => [...others, edit]);
      try {
        await inTurn(() => carryOut(commit, edit));
      } finally {
        setEdits((others) => others.filter((other) => other !== edit));
      }
    },
    {
      ensure: ensureMayEdit,
      event: "SENSOR_SETTING_NOT_SAVED",
      text: t("Unable to save changes"),
      ask: askToTryAgain,
      log: logSensors,
      isTap: true,
    },
  );

  return {
    save: useStable(save),
    /** The sensor with all changes that are being saved. */
    preview: (sensor: Sensor): Sensor =>
      edits.reduce(
        (shown, { change, sensorId, waits }) =>
          change && !waits && sensorId === sensor.id ? change(shown) : shown,
        sensor,
      ),
    isSaving: (subjectId: string, setting: Setting): boolean =>
      edits.some((edit) => edit.subjectId === subjectId && edit.setting === setting),
  };
};
