import type { SagaGenerator } from "typed-redux-saga";
import type { PROBE_INTERACTION_TYPES } from "../../core/equipment";
import type { RuledItem } from "../../listEngine/items";
import type { MeasuredItem, UnitType } from "../../listEngine/measurement";

export type InteractionType = keyof typeof PROBE_INTERACTION_TYPES;

/**
 * What a probe tells once it is understood: a text such as "21.5°C", perhaps with a mark; a number for oil; hexadecimal
 * text for a serial number.
 */
export type ProbeValue = string | number;

interface Place {
  readonly service: string;
  readonly characteristic: string;
}

interface Interaction extends Place {
  /** Of temperatures. One, if not told otherwise. */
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
  /** Nothing is written where the value stands already. */
  readonly readBeforeWrite?: boolean;
}
type ConfigurationStep = DelayStep | MtuStep | ManualReadingStep | WriteStep;

interface Characteristic {
  /** Gives what the value means; nothing drops it. A task may tell of several values itself. */
  readonly parseValue?: (value: string) => ProbeValue | undefined | SagaGenerator<ProbeValue | undefined>;
  /** Runs with each value, after it was stored. */
  readonly customHandler?: (value: ProbeValue) => SagaGenerator<void>;
}

/** One kind of probe: how it is found, set up and understood. Ids are long and in lower case. */
export interface ProbeDeviceConfig {
  readonly info: {
    readonly name: string;
    readonly manufacturer: string;
    readonly model: string;
    /** It says by itself when it has measured. */
    readonly withCustomStabilization?: boolean;
  } & { readonly [Type in InteractionType]?: ProbeValue | undefined };
  /** Done in this order after connecting. */
  readonly configurations?: readonly ConfigurationStep[];
  /** Read once. */
  readonly readings?: readonly InteractionType[];
  readonly subscriptions?: readonly InteractionType[];
  /** Asked for again and again, as the probe does not tell them by itself. */
  readonly manualReadings?: readonly InteractionType[];
  readonly interactions: { readonly [Type in InteractionType]?: Interaction };
  readonly characteristics: Readonly<Record<string, Characteristic>>;
  /** What its flag can say. */
  readonly flagTypes?: { readonly BUSY: ProbeValue };
  readonly actions?: {
    readonly changeTemperatureDisplay?: (probe: Probe, unit: UnitType) => SagaGenerator<void>;
    readonly unlockTemperature?: (probe: Probe) => SagaGenerator<void>;
    readonly disconnect?: (probe: Probe) => SagaGenerator<void>;
  };
}

export interface Probe {
  readonly deviceUuid: string;
  /** Missing where the name fits no kind that we know. */
  readonly device?: ProbeDeviceConfig | undefined;
}

/** The item that is measured, as screens query it. */
export interface ProbeItem extends Omit<MeasuredItem, "itemTemplate">, Omit<RuledItem, "itemTemplate"> {
  /** Who gave the present answer. */
  readonly person?: { readonly id: string } | null;
  readonly itemTemplate?:
    | (MeasuredItem["itemTemplate"] &
        RuledItem["itemTemplate"] & {
          /** Whatever its range. */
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
