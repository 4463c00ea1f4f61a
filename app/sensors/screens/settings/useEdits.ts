import { useState } from "react";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { confirm } from "../../../components/confirm";
import { useStable } from "../../../components/useStable";
import { createQueue } from "../../../core/async/createQueue";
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
import { selectMayEditAlerts } from "../../rights";
import type { SensorSettings_online_sensor_Query as SensorQuery } from "./__generated__/SensorSettings_online_sensor_Query.graphql";
import type { Change } from "./rules/changes";
import { type Sensor, toSensor } from "./rules/rules";
import { sensorQuery } from "./SensorSettings";

/** What is changed: a setting of a rule or of a sensor, or a rule as a whole. */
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
  /** The id of the rule, or again of the sensor. */
  readonly subjectId: string;
  readonly setting: Setting;
  /** What it makes of the sensor, where that is known before. */
  readonly change?: Change<Sensor>;
  /** It shows only once the server has done it. */
  readonly waits?: boolean;
  /** It takes several requests, and the sensor does not tell whether all of them were carried out. */
  readonly isStepwise?: boolean;
  /** Gets the sensor as the server has it by then, or null if that is gone. */
  readonly write: (commit: Commit, sensor: Sensor | null) => Promise<unknown>;
}

/** Also puts what the server has on the screen, since all queries read from one store. */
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
 * What people change in the settings of sensors. It shows at once, upon what the server has, until that has answered: a
 * change that fails is gone by itself, and takes no other with it.
 *
 * They are saved one after another, each upon the sensor as it is by then. `askAnew` is for when the server could not
 * say how that is.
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
      // An answer can get lost after the server has done its work.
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
    /** How a sensor is with all that is on its way. */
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
