import type { PrinterCondition, PrinterModel } from "./model";

// The exact answers of a printer.

const framed = (...lines: readonly string[]): string => lines.map((line) => `\x02${line}\x03\r\n`).join("");
const flag = (isSet: boolean): string => (isSet ? "1" : "0");
const digits = (value: number, count: number): string => String(value).padStart(count, "0");

export interface Business {
  readonly labelLength: number;
  /** Copies that are left of the label that it is at. */
  readonly copiesLeft: number;
  /** Labels behind that one, each counted once however many copies it has. */
  readonly formatsWaiting: number;
  /** A label has begun to come in and isn't whole yet. */
  readonly isReceiving: boolean;
}

/** From so many waiting labels on, the printer takes no more. */
const MOST_WAITING = 100;

export const hostStatus = (condition: PrinterCondition, business: Business) => {
  const { labelLength, copiesLeft, formatsWaiting, isReceiving } = business;
  const { labelsLeft, isPaused, isLidOpen, isRibbonOut, isTooCold, isTooHot } = condition;
  const first = [
    "030",
    flag(labelsLeft === 0),
    flag(isPaused),
    digits(labelLength, 4),
    digits(Math.min(formatsWaiting, 999), 3),
    flag(formatsWaiting >= MOST_WAITING),
    "0",
    flag(isReceiving),
    "000",
    "0",
    flag(isTooCold),
    flag(isTooHot),
  ];
  const second = [
    "000",
    "0",
    flag(isLidOpen),
    flag(isRibbonOut),
    "0",
    "2",
    "4",
    "0",
    digits(copiesLeft, 8),
    "1",
    "000",
  ];
  return framed(first.join(), second.join(), "1234,0");
};

const MILLIMETRES_IN_INCH = 25.4;

export const hostIdent = ({ model, dpi }: PrinterModel, firmware: string): string =>
  framed([`${model}-${dpi}dpi`, firmware, Math.round(dpi / MILLIMETRES_IN_INCH), "8192KB"].join());

/** How long it has been switched on. */
export const uptimeAnswer = (milliseconds: number): string => {
  const part = (seconds: number, most: number) =>
    digits(Math.floor(milliseconds / (seconds * 1000)) % most, 2);
  const days = Math.floor(milliseconds / 86_400_000);
  return `${days} days ${part(3600, 24)} hours ${part(60, 60)} mins ${part(1, 60)} secs`;
};

/** The packet with which devices ask the network for printers. */
const SEARCH = Buffer.from("2e2c3a0100000001a4ed000000", "hex");
const INTERFACE_AT = 326;
const ADDRESS_AT = 332;
const OVER_WIFI = 164;

/** Gives nothing for a packet that does not ask for printers. */
export function searchAnswer(packet: Buffer, printer: PrinterModel, firmware: string): Buffer | undefined {
  if (!packet.equals(SEARCH)) return undefined;
  const { model, dpi, serial, address } = printer;
  const answer = Buffer.alloc(400);
  answer.write(":,.", "latin1");
  answer.write(`${model}-${dpi}dpi`, 12, "latin1");
  answer.write(firmware, 60, "latin1");
  answer.write(serial, 100, "latin1");
  answer[INTERFACE_AT] = OVER_WIFI;
  answer.set(address.split(".").map(Number), ADDRESS_AT);
  return answer;
}

/** The answer to a query, which is named by two letters. */
export function queryAnswer(type: string, { serial }: PrinterModel, condition: PrinterCondition): string {
  const hasError = condition.labelsLeft === 0 || condition.isLidOpen;
  const contents: Readonly<Record<string, string>> = {
    ES: `PRINTER STATUS\r\n ERRORS: ${flag(hasError)} 00000000 0000000${flag(hasError)}\r\n WARNINGS: 0 00000000 00000000`,
    HA: "MAC ADDRESS\r\n 00:07:4D:12:34:56",
    JT: "PRINTHEAD TEST RESULTS\r\n 0,A,0000,0000,0000",
    MA: "MAINTENANCE ALERT SETTINGS\r\n HEAD REPLACEMENT INTERVAL: 1,000,000 IN\r\n HEAD CLEANING INTERVAL: 0 IN",
    MI: "MAINTENANCE ALERT MESSAGES\r\n CLEAN: PLEASE CLEAN PRINT HEAD\r\n REPLACE: PLEASE REPLACE PRINT HEAD",
    OD: 'PRINT METERS\r\n TOTAL NONRESETTABLE: 1204 "\r\n USER RESETTABLE CNTR1: 1204 "',
    PH: 'LAST CLEANED: 1204 "\r\n HEAD LIFE HISTORY\r\n # DISTANCE\r\n 1: 1204 "',
    PP: "PLUG AND PLAY MESSAGES\r\n MFG: Zebra\r\n CMD: ZPL",
    SN: `SERIAL NUMBER\r\n ${serial}`,
    UI: "USB INFORMATION\r\n PID: 0120\r\n RELEASE VERSION: 15.1",
  };
  return framed(contents[type] ?? "");
}
