import type { SagaGenerator } from "typed-redux-saga";
import type { PROBE_INTERACTION_TYPES } from "../../core/equipment";
import type { RuledItem } from "../../listEngine/items";
import type { MeasuredItem, UnitType } from "../../listEngine/measurement";
import { PROBE_MEASUREMENT_TYPE, type ProbeMeasurementType } from "./constants";

export type InteractionType = keyof typeof PROBE_INTERACTION_TYPES;

/**
 * A value as it is understood: a text such as "21.5°C", perhaps with a mark at its end; a number for oil; hexadecimal
 * text for a serial number.
 */
export type ProbeValue = string | number;

interface Place {
  readonly service: string;
  readonly characteristic: string;
}

interface Interaction extends Place {
  /** Only for temperatures. One if left out. */
  readonly readingsPerSecond?: number;
}

interface DelayStep {
  readonly type: "CONNECT_DELAY" | "CONFIGURATION_DELAY";
  readonly payload: { readonly delay: number };
}
interface MtuStep {
  readonly type: "SET_MTU";
  readonly payload: { readonly size: number };
}
interface ManualReadingStep {
  readonly type: "TURN_ON_MANUAL_READING";
}
export interface WriteStep extends Place {
  readonly type?: undefined;
  readonly getPayload: (unit: UnitType) => string;
  readonly behavior?: string;
  readonly format?: string;
  /** Reads the value first, and writes only if it differs. */
  readonly readBeforeWrite?: boolean;
}
type ConfigurationStep = DelayStep | MtuStep | ManualReadingStep | WriteStep;

interface Characteristic {
  /** Reads a value. Undefined stores nothing. A saga can store several values itself. */
  readonly parseValue?: (value: string) => ProbeValue | undefined | SagaGenerator<ProbeValue | undefined>;
  /** Runs with each value after it was stored. */
  readonly customHandler?: (value: ProbeValue) => SagaGenerator<void>;
}

/** A model of probe: how it is found, set up and read. Ids are in their long form and in lower case. */
export interface ProbeDeviceConfig {
  readonly info: {
    readonly name: string;
    readonly manufacturer: string;
    readonly model: string;
    /** The probe says by itself when it has measured. */
    readonly withCustomStabilization?: boolean;
  } & { readonly [Type in InteractionType]?: ProbeValue | undefined };
  /** Steps after connecting, in this order. */
  readonly configurations?: readonly ConfigurationStep[];
  /** Values that are read once after connecting. */
  readonly readings?: readonly InteractionType[];
  readonly subscriptions?: readonly InteractionType[];
  /** Values that have to be asked for again and again, as the probe doesn't send them by itself. */
  readonly manualReadings?: readonly InteractionType[];
  readonly interactions: { readonly [Type in InteractionType]?: Interaction };
  readonly characteristics: Readonly<Record<string, Characteristic>>;
  /** Values of the flag. */
  readonly flagTypes?: { readonly BUSY: ProbeValue };
  readonly actions?: {
    readonly changeTemperatureDisplay?: (probe: Probe, unit: UnitType) => SagaGenerator<void>;
    readonly unlockTemperature?: (probe: Probe) => SagaGenerator<void>;
    readonly disconnect?: (probe: Probe) => SagaGenerator<void>;
  };
}

export interface Probe {
  readonly deviceUuid: string;
  /** Missing if the name fits no known model. */
  readonly device?: ProbeDeviceConfig | undefined;
}

export const getMeasurementType = ({ device }: Partial<Probe>): ProbeMeasurementType =>
  device?.interactions.TPM ? PROBE_MEASUREMENT_TYPE.OIL : PROBE_MEASUREMENT_TYPE.TEMPERATURE;

/** The item that is measured, with the fields that queries need. */
export interface ProbeItem extends Omit<MeasuredItem, "itemTemplate">, Omit<RuledItem, "itemTemplate"> {
  /** Whoever gave the present answer. */
  readonly person?: { readonly id: string } | null;
  readonly itemTemplate?:
    | (MeasuredItem["itemTemplate"] &
        RuledItem["itemTemplate"] & {
          /** Records every value without a tap, whatever the item's range. */
          readonly autoRecordAlways?: boolean | null;
          readonly autoRecordRanges?: boolean | null;
          readonly autoRecordFoodSafety?: boolean | null;
          readonly minValue?: number | null;
          readonly maxValue?: number | null;
          readonly minValue2?: number | null;
          readonly maxValue2?: number | null;
          readonly minValue3?: number | null;
          readonly maxValue3?: number | null;
        })
    | null;
}
