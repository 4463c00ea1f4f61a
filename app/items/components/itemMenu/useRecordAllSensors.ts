/*
 * Saves the present readings of a list's sensors as answers, in one mutation. A press goes through
 * save, which is set up with the sign-in, the error text and the log, and hands the commit
 * function to recordAllSensorsReadings. That function picks the items, turns readings into inputs,
 * and passes the saved results to leaveWhenDone.
 */
import { useAuth } from "../../../auth/components/AuthProvider";
import { usePromisePortal } from "../../../components";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { type Commit, useSave } from "../../../graphql/client";
import { isItemHidden } from "../../../listEngine/items";
import {
  getMeasurementControlTypeByLastRecorded,
  MEASUREMENT_CONTROL,
} from "../../../listEngine/measurement";
import { useGoToListInstance } from "../../navigation/openList";
import type { updateItemResultsMutation as Mutation } from "../../saving/__generated__/updateItemResultsMutation.graphql";
import { updateItemResultsMutation } from "../../saving/updateItemResults";
import { useLeaveWhenDone } from "../../saving/useLeaveWhenDone";
import { SensorUnavailableModal } from "../measurement/SensorUnavailableModal";
import type { MeasurementItem } from "../measurement/types";
import { getSensorAnswer } from "../measurement/useInputPress";
import type { ItemMenuProps } from "./types";

/**
 * Also used for the item menu. The caller has to add listInstance to the item result, as it is
 * part of what the check is given.
 */
export const isMeasuredBySensor = (item: MeasurementItem): boolean =>
  getMeasurementControlTypeByLastRecorded(item) === MEASUREMENT_CONTROL.SENSOR;

/** Answers all items of the list that have a sensor with its present value. */
export const useRecordAllSensors = ({
  listInstance,
  getItemResults,
}: Pick<ItemMenuProps, "listInstance" | "getItemResults">): (() => void) => {
  const leaveWhenDone = useLeaveWhenDone({
    listInstanceId: listInstance.id,
    goToListInstance: useGoToListInstance(),
  });
  const { ensureLoginAsync } = useAuth();
  const { showPortal } = usePromisePortal();

  const recordAllSensorsReadings = async (commit: Commit): Promise<void> => {
    // The items are fetched when the readings are recorded, not when the menu is rendered. Swept
    // and hidden items are left out, so they neither get an answer nor count as unavailable.
    const measured = getItemResults()
      .map((item) => ({ ...item, listInstance }))
      .filter((item) => !item.isSwept && !isItemHidden(item) && isMeasuredBySensor(item));
    // An item whose sensor gives no answer becomes an empty array, which flatMap drops.
    const itemResults = measured.flatMap((item) => {
      const answer = getSensorAnswer(item);
      if (!answer) return [];
      // The name of the sensor zone goes before the peripheral's own name in what is saved.
      const name = item.itemTemplate?.sensorZone?.name ?? answer.peripheral.name;
      return {
        itemResultId: item.id,
        itemCompletionTimestamp: nowInSeconds(),
        resultDouble: answer.resultDouble,
        peripheral: { ...answer.peripheral, name },
      };
    });
    // With 5 measured items and 3 answers the modal is shown, and the 3 are saved all the same.
    if (itemResults.length < measured.length) showPortal(SensorUnavailableModal);
    // An empty mutation is not sent, so leaveWhenDone is not reached either.
    if (itemResults.length === 0) return;
    const { payload } = await commit<Mutation>({
      mutation: updateItemResultsMutation,
      variables: { itemResults },
    });
    leaveWhenDone(payload.itemResults ?? []);
  };
  const { save } = useSave(recordAllSensorsReadings, {
    ensure: ensureLoginAsync,
    event: "SENSOR_READINGS_NOT_SAVED",
    text: t("The sensor readings could not be saved."),
    log: logLists,
  });
  return () => void save();
};
