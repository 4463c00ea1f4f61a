/*
 * Checks how raw replies of a printer are parsed and shown, down to replies that are empty, framed
 * by control characters, cut in pieces or partly unreadable. What cannot be read comes out as
 * NOTHING or as the text --, and does not throw.
 */
import { expect, it } from "vitest";
import { str2Hex } from "../../peripherals/hexText";
import { parseOdometer, parsePrintHead } from "./replies";
import { formatExtendedHostStatus, formatPrintHeadValue, getReply } from "./texts";

const NOTHING = { value: null, unit: "" };

it("an odometer is read as far as it can be", () => {
  // Units are brought to one form: the inch sign becomes in and M becomes m.
  const reply = 'PRINT METERS\r\n  TOTAL NONRESETTABLE:   8 "\r\n USER RESETTABLE CNTR1: 12 M\r\n';
  expect(parseOdometer(`${reply} USER RESETTABLE CNTR2: none\r\n USER RESETTABLE CNTR2: 3 cm`)).toEqual({
    totalNonresettable: { value: 8, unit: "in" },
    userResettableCounter1: { value: 12, unit: "m" },
    // Only the first line of a counter counts.
    userResettableCounter2: NOTHING,
  });
});

it("what frames an answer belongs to no unit", () => {
  const data = { iface: "USB", data: [str2Hex('\x02TOTAL NONRESETTABLE: 8 "\x03\r\n')] };
  const { totalNonresettable } = parseOdometer(getReply({ name: "sendCompleted", data }));
  expect(totalNonresettable).toEqual({ value: 8, unit: "in" });
});

it("print heads are told with the present one apart", () => {
  // Entry 1 is the present head. The line without a distance is passed over, but the empty line
  // ends the history, so entry 3 is left out.
  const reply = [
    'LAST CLEANED: 257 "',
    "HEAD LIFE HISTORY",
    "#  DISTANCE",
    '1: 0 "',
    "cleaned by Ana",
    "2: 1489 cm",
    "",
    "3: 9 cm",
  ].join("\r\n");
  const printHead = parsePrintHead(reply);
  expect(formatPrintHeadValue("lastCleaned", printHead)).toBe("257 in");
  expect(formatPrintHeadValue("currentHeadLife", printHead)).toBe("0 in");
  expect(formatPrintHeadValue("headLifeHistory", printHead)).toBe("1: 0 in\n2: 1489 cm");
  const unknown = parsePrintHead("");
  expect(unknown).toEqual({ currentHeadLife: NOTHING, headLifeHistory: [], lastCleaned: NOTHING });
  expect(formatPrintHeadValue("headLifeHistory", unknown)).toBe("--");
});

it("errors and warnings are told by name", () => {
  const tell = (reply: string) => {
    // Cut after 20 characters, which falls within the word ERRORS, so the pieces have to be joined
    // before they are read.
    const data = [{ iface: "USB", data: [str2Hex(reply.slice(0, 20)), str2Hex(reply.slice(20))] }];
    const rows = formatExtendedHostStatus({ name: "sendCompleted", data });
    return (value: string) => rows.filter((row) => row.value === value).map(({ label }) => label);
  };
  // The last number of each line tells its conditions by bits: 00010005 has three bits set and
  // 00000012 two, for the five names after Has Warning.
  const reply = " PRINTER STATUS\r\n ERRORS: 1 00000000 00010005\r\n WARNINGS: 1 00000000 00000012\r\n";
  expect(tell(reply)("true")).toEqual([
    "Has Error",
    "Has Warning",
    "Media Out",
    "Head Open",
    "Paused",
    "Clean Printhead",
    "Sensor 1 (Paper Before Head)",
  ]);
  expect(tell("")("--")).toHaveLength(34);
});
