import type { MeasuredItem, MeasurementSource } from "../../../listEngine/measurement";
import type { ItemChanges } from "../../saving/types";
import type { ItemResultRecord } from "../records/itemResultRecord";

/** An item result with what its list knows of sensors. */
export type MeasurementItem = ItemResultRecord & Pick<MeasuredItem, "listInstance">;

/** The props of both kinds of measurement control. */
export interface MeasurementControlProps {
  readonly itemResult: MeasurementItem;
  readonly promptText: string;
  /** The saved value, or an empty text. */
  readonly measurement: string;
  readonly saveMeasurement: (value: number, extra?: Pick<ItemChanges, "peripheral">) => void;
  /** The code of the unit. */
  readonly unitName: string | null | undefined;
  readonly index: number;
  readonly disabled: boolean;
  readonly isSaving: boolean;
  readonly openNumberPad?: (itemResultId: string) => void;
  readonly showItemMenu?: () => void;
}

export type InputPress = Readonly<Record<MeasurementSource, () => void>>;
