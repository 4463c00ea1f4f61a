import { nowInSeconds } from "../../core/time";
import type { ItemResultChange, MeasuringDevice } from "./types";

type PeripheralType = "TEMPERATURE_PROBE" | "SENSOR" | "LABEL_PRINTER" | "GENERAL_PRINTER";

/** One change in the form of operations, which name the values of enumerations. */
interface ItemResultChangeInput extends Omit<ItemResultChange, "peripheral"> {
  readonly peripheral?: (Omit<MeasuringDevice, "type"> & { readonly type?: PeripheralType | null }) | null;
}

/** One change in the form in which controls report it. */
export interface ItemChangePayload extends Omit<
  ItemResultChangeInput,
  "itemResultId" | "itemCompletionTimestamp"
> {
  /** Global id of the item result. */
  readonly itemId: string;
  /** Unix seconds; now by default. With null the item stays open. */
  readonly completionTimestamp?: number | null;
}

/** Whether the change gives an answer. If not, it clears the item. */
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
