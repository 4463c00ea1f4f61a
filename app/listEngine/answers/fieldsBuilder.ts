import { nowInSeconds } from "../../core/time";
import type { ItemResultChange, MeasuringDevice } from "./types";

type PeripheralType = "TEMPERATURE_PROBE" | "SENSOR" | "LABEL_PRINTER" | "GENERAL_PRINTER";

/** One change as operations send it: enumerations by name. */
interface ItemResultChangeInput extends Omit<ItemResultChange, "peripheral"> {
  readonly peripheral?: (Omit<MeasuringDevice, "type"> & { readonly type?: PeripheralType | null }) | null;
}

/** A change as item controls hand it over. */
export interface ItemChangePayload extends Omit<
  ItemResultChangeInput,
  "itemResultId" | "itemCompletionTimestamp"
> {
  /** Global id of the item result. */
  readonly itemId: string;
  /** Unix seconds to use instead of now; given as null, the item stays incomplete. */
  readonly completionTimestamp?: number | null;
}

/** Whether the change answers the item. If not, it takes the answer back. */
export const hasValue = ({
  resultDouble,
  resultText,
  resultId,
  resultIds,
  photos,
  isMarkedNA,
}: Omit<ItemChangePayload, "itemId">): boolean =>
  resultDouble != null ||
  Boolean(resultText || resultId || resultIds?.length || photos?.length) ||
  isMarkedNA === true;

/** The input of the mutation that saves the change. */
export function updateListInstanceFromItemResultChangeFieldsBuilder({
  payload,
}: {
  readonly payload: ItemChangePayload;
}): ItemResultChangeInput {
  const { completionTimestamp } = payload;
  return {
    itemResultId: payload.itemId,
    resultDouble: payload.resultDouble,
    resultText: payload.resultText,
    resultId: payload.resultId,
    resultIds: payload.resultIds,
    photos: payload.photos,
    isMarkedNA: payload.isMarkedNA,
    auditComment: payload.auditComment,
    peripheral: payload.peripheral,
    correctActionListIntanceId: payload.correctActionListIntanceId,
    systemRecorded: payload.systemRecorded,
    itemCompletionTimestamp:
      completionTimestamp !== undefined ? completionTimestamp : hasValue(payload) ? nowInSeconds() : null,
  };
}
