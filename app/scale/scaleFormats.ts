import { isMassUnit, type MassUnit } from "./mass";

export interface WeightReading {
  readonly value: number;
  readonly unit: MassUnit;
  /** The weight has settled. */
  readonly isStable: boolean;
  /** Whether the calibration of this device is applied to the reading. */
  readonly enableCalibration: boolean;
}

/** The load is more than the scale can weigh, or less than zero. */
export const OUT_OF_RANGE = "outOfRange";

/** The line tells the weight of a container, and nothing about what lies on the scale. */
export const TARE = "tare";

type ScaleLine = WeightReading | typeof OUT_OF_RANGE | typeof TARE | undefined;

interface ScaleFormat {
  readonly baudRate: number;
  /** Matches one line, without the control signs around it. Some scales write their unit in capitals, others don't. */
  readonly dataRegex: RegExp;
  /** Gets the groups that `dataRegex` captured, in capitals. */
  readonly read: (parts: readonly (string | undefined)[]) => ScaleLine;
}

const STABLE = ["S", "ST", "T"];
const TOO_MUCH = ["OV", "OL", "V"];

interface Said {
  readonly status?: string;
  readonly sign?: string;
  readonly number?: string;
  readonly unit?: string;
}

/** Undefined for a unit we don't know. */
const toReading = ({ status = "", sign = "", number = "", unit: name = "" }: Said): ScaleLine => {
  if (TOO_MUCH.includes(status)) return OUT_OF_RANGE;
  const value = Number(`${sign}${number.replaceAll(/\s/g, "")}`);
  const unit = name.toLowerCase();
  if (!isMassUnit(unit) || !Number.isFinite(value)) return undefined;
  return { value, unit, isStable: STABLE.includes(status), enableCalibration: true };
};

/** This format has neither unit nor decimals: the scales that send it weigh in whole grams. */
const scale1: ScaleFormat = {
  baudRate: 9600,
  dataRegex: /^W(U|S)([+-]?\d{6})$/,
  read: ([, status, number]) => toReading({ status, number, unit: "g" }),
};

const KIND_TARE = "TR";

const scale3: ScaleFormat = {
  baudRate: 2400,
  dataRegex: /^(ST|US|OV),\s*(NT|GS|TR),(-?)\s*(\d+(\.\d+)?)(?:\s+(\S{1,3}))?$/,
  read: ([, status, kind, sign, number, , unit]) =>
    kind === KIND_TARE ? TARE : toReading({ status, sign, number, unit }),
};

const bonvoisinScale: ScaleFormat = {
  baudRate: 9600,
  dataRegex: /^(ST|US|OL)\s+(NT|TR)\s+(\d+\.\d+|\d+)\s*([a-z]+)$/i,
  read: ([, status, kind, number, unit]) => (kind === KIND_TARE ? TARE : toReading({ status, number, unit })),
};

/** The pattern lists the units: if it took any two characters, "500g" would be read as 50 of the unit "0g". */
const blackScale: ScaleFormat = {
  baudRate: 9600,
  dataRegex: /^(U|S)\s*(-?\d+\.\d+|-?\d+)(kg|mg|lb|oz|ct|dr|tol|g)\w?$/i,
  read: ([, status, number, unit]) => toReading({ status, number, unit }),
};

const RICE_LAKE_UNITS: Readonly<Record<string, MassUnit>> = { L: "lb", K: "kg", G: "g", O: "oz" };
const INVALID = "I";
const IN_MOTION = "M";
const OVER_OR_UNDER = "O";

/** This scale is sealed for trade, so our calibration must not change its readings. */
const riceLakeScaleCW90X: ScaleFormat = {
  baudRate: 9600,
  dataRegex: /^(-?\s*\d+\.\d+|-?\s*\d+)(L|K|G|O)(G|N)(I|M|O|Z)?\s*$/,
  read([, number, unit = "", , status]) {
    if (status === INVALID) return undefined;
    if (status === OVER_OR_UNDER) return OUT_OF_RANGE;
    const reading = toReading({
      status: status === IN_MOTION ? "US" : "ST",
      number,
      unit: RICE_LAKE_UNITS[unit],
    });
    return typeof reading === "object" ? { ...reading, enableCalibration: false } : reading;
  },
};

/** This scale may send only the last letter of a status: "S" is short for "US", so it means unstable here. */
const mgT60Scale: ScaleFormat = {
  baudRate: 9600,
  dataRegex: /^(ST|US|OV|T|S|V),\s*(GS|NT):\s*(-)?(\d+\.\d+|\d+| --UL--)\s*(kg|oz|lb)/i,
  read([, status, , sign, number = "", unit]) {
    if (number.includes("UL")) return OUT_OF_RANGE;
    return toReading({ status: status === "S" ? "US" : status, sign, number, unit });
  },
};

export const scaleFormats = {
  scale1,
  scale3,
  bonvoisinScale,
  blackScale,
  riceLakeScaleCW90X,
  mgT60Scale,
} as const;
export type ScaleFormatName = keyof typeof scaleFormats;

const formats: readonly ScaleFormat[] = Object.values(scaleFormats);

/** All baud rates to try: a scale doesn't tell its own, only the right one gives readable lines. */
export const BAUD_RATES: readonly number[] = [...new Set(formats.map(({ baudRate }) => baudRate))];

/** Some scales begin each line with "start of text", and most end it with "carriage return". */
const CONTROL_SIGNS = /^\p{Cc}+|\p{Cc}+$/gu;

/** Undefined if the line can't be read: it fits no format, or tells no weight, such as a number of pieces. */
export function parseLine(line: string): ScaleLine {
  const capitals = line.replaceAll(CONTROL_SIGNS, "").toUpperCase();
  for (const { dataRegex, read } of formats) {
    const parts = dataRegex.exec(capitals);
    if (parts) return read(parts);
  }
  return undefined;
}
