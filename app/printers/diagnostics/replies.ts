// Reads printers' reports on their wear, errors and warnings.

const linesOf = (reply: string): readonly string[] => reply.split("\n").map((line) => line.trim());

/**
 * A null value means that the reply held no number with a unit. Zero is a real reading, so compare
 * with null.
 */
export interface Measure {
  readonly value: number | null;
  readonly unit: string;
}
const NOTHING_MEASURED: Measure = { value: null, unit: "" };

/**
 * A double quote becomes "in" and a capital M becomes "m", while other texts only lose their outer
 * blanks.
 */
const normalizeUnit = (text: string): string => {
  const unit = text.trim();
  return { '"': "in", M: "m" }[unit] ?? unit;
};

const readMeasure = (lines: readonly string[], key: string): Measure => {
  // The first line with the key counts. Without one, the empty text matches nothing below and
  // leads to NOTHING_MEASURED.
  const line = lines.find((each) => each.includes(key)) ?? "";
  // Reads only what follows the key, so the 1 in CNTR1 isn't taken for the value. After the key,
  // 8560 and a double quote give 8560 and "in". A number without a unit doesn't match.
  const [, value, unit] = /^\s*(\d+)\s*(\D.*)$/.exec(line.slice(line.indexOf(key) + key.length)) ?? [];
  return value && unit ? { value: Number(value), unit: normalizeUnit(unit) } : NOTHING_MEASURED;
};

/** How much has been printed. */
export const parseOdometer = (reply: string) => {
  const lines = linesOf(reply);
  return {
    totalNonresettable: readMeasure(lines, "TOTAL NONRESETTABLE:"),
    userResettableCounter1: readMeasure(lines, "USER RESETTABLE CNTR1:"),
    userResettableCounter2: readMeasure(lines, "USER RESETTABLE CNTR2:"),
  };
};

interface HeadLife extends Measure {
  /** 1 is the print head that is in the printer now. */
  readonly index: number;
}

const readHistory = (lines: readonly string[]): readonly HeadLife[] => {
  const title = lines.findIndex((line) => line.includes("HEAD LIFE HISTORY"));
  if (title === -1) return [];
  // Under the title stand the names of the columns.
  const rest = lines.slice(title + 2);
  // Lines are trimmed already, so one of mere blanks also ends the table. Without such a line, it
  // runs to the end of the reply.
  const end = rest.indexOf("");
  return rest.slice(0, end === -1 ? undefined : end).flatMap((line) => {
    // The unit is the last group, so if it is there, index and value are too. Rows of another form
    // are dropped.
    const [, index, value, unit] = /^(\d+):\s*(\d+)\s*(\D.*)$/.exec(line) ?? [];
    return unit ? [{ index: Number(index), value: Number(value), unit: normalizeUnit(unit) }] : [];
  });
};

/** How long print heads have served. */
export const parsePrintHead = (reply: string) => {
  const lines = linesOf(reply);
  const headLifeHistory = readHistory(lines);
  // If several rows have index 1, the last one counts; with none, the value is null.
  const { value, unit } = headLifeHistory.findLast(({ index }) => index === 1) ?? NOTHING_MEASURED;
  return {
    currentHeadLife: { value, unit },
    headLifeHistory,
    lastCleaned: readMeasure(lines, "LAST CLEANED:"),
  };
};

// The meaning of each bit, from the lowest on. Some bits have none.

const ERRORS = [
  "mediaOut",
  "ribbonOut",
  "headOpen",
  "cutterFault",
  "printheadOverTemperature",
  "motorOverTemperature",
  "badPrintheadElement",
  "printheadDetectionError",
  "invalidFirmwareConfig",
  "printheadThermistorOpen",
  null,
  null,
  "paperJamDuringRetract",
  "presenterNotRunning",
  "paperFeedError",
  "clearPaperPathFailed",
  "paused",
  "retractFunctionTimedOut",
  "blackMarkCalibrateError",
  "blackMarkNotFound",
] as const;
const WARNINGS = [
  "needToCalibrateMedia",
  "cleanPrinthead",
  "replacePrinthead",
  "paperNearEndSensor",
  "sensor1PaperBeforeHead",
  "sensor2BlackMark",
  "sensor3PaperAfterHead",
  "sensor4LoopReady",
  "sensor5Presenter",
  "sensor6RetractReady",
  "sensor7InRetract",
  "sensor8AtBin",
] as const;

type Flags<Name extends string | null> = Readonly<Record<NonNullable<Name>, boolean>>;

const readFlags = <Name extends string | null>(reply: string, title: string, names: readonly Name[]) => {
  // Looks for the title, a 0 or 1, and two groups of eight hex digits. Without them the result is
  // undefined, which tells a missing report from one without errors.
  const [, isSet, high, low = ""] =
    new RegExp(String.raw`${title}:\s*([01])\s+([\dA-F]{8})\s+([\dA-F]{8})`, "i").exec(reply) ?? [];
  if (!isSet) return undefined;
  const bits = Number.parseInt(low, 16);
  // Only the low group is decoded. "00000005" is binary 101, which sets positions 0 and 2:
  // mediaOut and headOpen among the errors. Shifts wrap at 32, so no list may be longer than that.
  const flags = names.flatMap((name, position) =>
    name === null ? [] : [[name, (bits & (1 << position)) !== 0] as const],
  );
  return { isSet: isSet === "1", nibbles: `${high} ${low}`, flags: Object.fromEntries(flags) as Flags<Name> };
};

/** Reads errors and warnings. Fields that the reply lacks are missing. */
export const parseExtendedHostStatus = (reply: string) => {
  const errors = readFlags(reply, "ERRORS", ERRORS);
  const warnings = readFlags(reply, "WARNINGS", WARNINGS);
  return {
    hasError: errors?.isSet,
    hasWarning: warnings?.isSet,
    errorNibbles: errors?.nibbles,
    warningNibbles: warnings?.nibbles,
    errors: errors?.flags,
    warnings: warnings?.flags,
  };
};
