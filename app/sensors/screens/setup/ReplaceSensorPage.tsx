/*
 * Takes the id of a new hardware unit, by camera or by keyboard, and asks the server to put it in
 * the sensor's place. Both ways end in the same save, which first tries without touching hardware
 * that is in use, and tries again with permission to take it over once the person has agreed.
 * Success clears the typed id and leads back through onEnd; a refusal is explained in a message
 * and leaves the page open.
 */
import { useState } from "react";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { usePromisePortal } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { confirm } from "../../../components/confirm";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { isAnswerLost } from "../../../http/isAnswerLost";
import { endWaiting, useHistory } from "../../../router";
import type { KnownSensors } from "../../components/scanning/sensorLabel";
import { SensorScanner } from "../../components/scanning/SensorScanner";
import { selectMayAddDevices } from "../../rights";
import type { ReplaceSensorPage_online_replaceSensorDeviceHardware_Mutation as Mutation } from "./__generated__/ReplaceSensorPage_online_replaceSensorDeviceHardware_Mutation.graphql";
import { EnterSensorId } from "./EnterSensorId";
import { describeSwap, explainReplaceError, isHardwareAssigned } from "./sensorErrors";

const replaceSensorDeviceHardware = graphql`
  mutation ReplaceSensorPage_online_replaceSensorDeviceHardware_Mutation(
    $input: ReplaceSensorDeviceHardwareInput!
  ) {
    replaceSensorDeviceHardware(input: $input) {
      sensorDevice {
        id
      }
    }
  }
`;

interface Props {
  readonly sensorId: string;
  readonly name: string;
  /** The id of the new sensor, as far as somebody has typed it. */
  readonly typedId: string;
  readonly onType: (id: string) => void;
  readonly sensors: KnownSensors;
  /** Leads back to the sensor, whether it was replaced or not. */
  readonly onEnd: () => void;
}

/** Puts other hardware in the place of a sensor, which keeps its name, rules and readings. */
export const ReplaceSensorPage = ({ sensorId, name, typedId, onType, sensors, onEnd }: Props) => {
  const history = useHistory();
  const { showPortalAsync } = usePromisePortal();
  // An id that was typed earlier opens the dialog at once, so the person finds it again instead of
  // the camera.
  const [isTyping, setIsTyping] = useState(typedId !== "");
  const ensureMayReplace = useEnsureRight(
    selectMayAddDevices,
    t("Sorry. You do not have permission to edit this sensor."),
  );
  const { save, isSaving } = useSave(
    async (commit, hardwareId: string) => {
      // Called with false first, so that hardware in use is refused by the server and the person
      // is asked. Only the second call, after a yes, passes true.
      const replace = (allowAssignedHardware: boolean) =>
        commit<Mutation>({
          mutation: replaceSensorDeviceHardware,
          variables: {
            allowAssignedHardware,
            hardwareId: hardwareId.trim() || null,
            sensorDeviceId: sensorId || null,
          },
        });
      /** Waits until the message is closed, as the camera must not read on behind it. */
      const tell = async (error: unknown): Promise<never> => {
        // A lost answer is told apart first, since its message comes from the connection and not
        // from a refusal that explainReplaceError could put into words.
        const { message } = error as Error;
        const text = isAnswerLost(error)
          ? t("There was no answer. Please check the connection and try again.")
          : explainReplaceError(message, hardwareId);
        // The error is thrown again after the message, so a caller of tell can't run on into the
        // success steps below.
        await showPortalAsync(AlertModal, { title: t("Sensor not replaced"), text });
        throw error;
      };
      try {
        await replace(false);
      } catch (error) {
        const { message } = error as Error;
        // Any other refusal ends here. Returning the promise of tell keeps the save going until
        // the message is closed, and then fails it.
        if (!isHardwareAssigned(message)) return tell(error);
        const isSure = await confirm({
          title: t("Sensor already in use"),
          text: describeSwap(message, hardwareId, name),
          confirmText: t("Continue"),
        });
        // Saying no is not a failure: the save ends quietly, the sensor is unchanged and the
        // scanner or the dialog is still there.
        if (!isSure) return;
        // A refusal of the second attempt goes straight to the message, even if it again says that
        // the hardware is assigned, so nobody is asked twice.
        await replace(true).catch(tell);
      }
      SnackbarManager.show(t("Sensor replaced successfully"));
      // The typed id is kept by SetupContent and outlives this page. Left there, it would open the
      // dialog with the old id at the next replacement.
      onType("");
      onEnd();
      endWaiting(history);
    },
    {
      ensure: ensureMayReplace,
      event: "SENSOR_NOT_REPLACED",
      // The refusals of the server have been shown by tell already, so there is no further text to
      // give here.
      text: () => null,
      log: logSensors,
      isTap: true,
    },
  );
  // The scanner stays mounted beneath the dialog and is merely paused, so closing the dialog lets
  // it read on.
  return (
    <>
      <SensorScanner
        purpose="REPLACE"
        title={name && t("New sensor for %{name}", { name })}
        sensors={sensors}
        isBusy={isSaving}
        isPaused={isSaving || isTyping}
        onScan={({ hardwareId }) => void save(hardwareId)}
        onManualEntry={() => setIsTyping(true)}
        onCancel={onEnd}
      />
      {isTyping && (
        <EnterSensorId
          id={typedId}
          onType={onType}
          isProcessing={isSaving}
          close={() => setIsTyping(false)}
          onConfirm={() => void save(typedId)}
        />
      )}
    </>
  );
};
