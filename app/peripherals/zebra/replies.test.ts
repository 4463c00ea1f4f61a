import { expect, test, vi } from "vitest";
import { ZebraErrors } from "../errors/groups";
import { hex2BinaryStr, hex2Str, reverseHex, reverseHex2Cel } from "../hexText";
import { parsePrinterDump } from "./discoveryReply";
import { isValidFirmware, isValidHostInfo, parseHostIdent, parsePrinterInfo } from "./hostIdent";
import { isValidHostStatus, parseHostStatus, parsePrinterStatus } from "./hostStatus";
import { isZebraSerial, ZebraPrinterConstant } from "./serials";
import { sendParser } from "./settingsReply";

const hexOf = (text: string) => Buffer.from(text, "latin1").toString("hex");
const framed = (...lines: readonly string[]) => lines.map((line) => `\x02${line}\x03\r\n`).join("");

const READY = ["030,0,0,0203,000,0,0,0,000,0,0,0", "000,0,0,0,0,2,4,0,00000000,1,000", "1234,0"] as const;
/** The answer of a printer, in which one field of a line is another. */
const answerWith = (line = 0, field = 0, value: string = READY[0].slice(0, 3)) =>
  framed(...READY.map((text, at) => (at === line ? text.split(",").with(field, value).join() : text)));

test("a printer's state comes from its own flags", () => {
  const stateOf = (...change: Parameters<typeof answerWith>) => {
    const state = parsePrinterStatus(hexOf(answerWith(...change)));
    return Object.keys(state).filter((key) => state[key as keyof typeof state]);
  };
  expect(stateOf()).toEqual(["canCommunicate"]);
  expect(stateOf(0, 1, "1")).toEqual(["canCommunicate", "hasError", "paperOut"]);
  expect(stateOf(0, 2, "1")).toEqual(["canCommunicate", "hasError", "paused"]);
  expect(stateOf(0, 5, "1")).toEqual(["bufferFull", "hasError"]);
  expect(stateOf(0, 7, "1")).toEqual(["hasError", "partialFormat"]);
  expect(stateOf(0, 10, "1")).toEqual(["canCommunicate", "underTemperature"]);
  expect(stateOf(0, 11, "1")).toEqual(["canCommunicate", "overTemperature"]);
  expect(stateOf(1, 2, "1")).toEqual(["canCommunicate", "hasError", "lidOpen"]);
  expect(stateOf(1, 3, "1")).toEqual(["canCommunicate", "ribbonOut"]);
  expect(parseHostStatus(answerWith(2, 1, "1"))).toMatchObject({
    labelLengthInDots: 203,
    staticRamInstalled: true,
  });
});

test("an answer that cannot be read says nothing of the printer, and the log says so", () => {
  const log = vi.fn();
  for (const text of ["", framed(READY[0], READY[1])]) {
    const state = parsePrinterStatus(hexOf(text), log, { jobId: "a" });
    expect(Object.values(state)).toEqual(Array.from({ length: 10 }, () => false));
    expect(log).toHaveBeenLastCalledWith("parsePrinterStatus error", expect.objectContaining({ jobId: "a" }));
  }
  expect([answerWith(), framed(READY[0])].map((text) => isValidHostStatus(hexOf(text)))).toEqual([
    true,
    false,
  ]);
  expect(isValidHostStatus(hexOf(`\0${answerWith()}\0`))).toBe(true);
});

test("a printer of any resolution identifies itself, once its answer is whole", () => {
  const [usual, fine] = ["ZD421-203dpi,V93.21.26Z,8,8192KB", "ZD421-300dpi,V93.21.26Z,12,8192KB"].map(
    (line) => framed(line),
  );
  for (const answer of [usual, fine]) expect(isValidHostInfo(hexOf(answer ?? ""))).toBe(true);
  for (const part of [usual?.slice(0, -1), usual?.slice(1), "", usual?.repeat(2)])
    expect(isValidHostInfo(hexOf(part ?? ""))).toBe(false);
  const pieces = [hexOf(usual ?? "").slice(0, 20), hexOf(usual ?? "").slice(20)];
  expect(parseHostIdent(pieces)).toEqual({
    model: "ZD421-203dpi",
    firmware: "V93.21.26Z",
    dpm: "8",
    memory: "8192KB",
  });
  expect(parseHostIdent([hexOf(framed(""))])).toBeUndefined();
  expect(parsePrinterInfo(pieces)).toEqual({ model: "ZD421-203dpi", firmware: "V93.21.26Z" });
  expect(["V93.21.26Z", "V1.2", "93.21.26Z", undefined].map(isValidFirmware)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

test("a printer that a search finds tells where it is and what it is", () => {
  const packet = Buffer.alloc(400);
  packet.write("ZD421-300dpi V93.21.26Z D8J193512345", 10, "latin1");
  packet.set([10, 0, 0, 7], 332);
  const read = (by: number) => parsePrinterDump(Buffer.from(packet).fill(by, 326, 327).toString("hex"));
  expect(read(77)).toEqual({
    manufacturer: "Zebra",
    model: "ZD421",
    firmware: "V93.21.26Z",
    dpi: 300,
    connectivity: "ETHERNET",
    ipAddress: "10.0.0.7",
    serial: "D8J193512345",
    name: "D8J193512345",
  });
  expect([164, 147, 1].map((by) => read(by).connectivity)).toEqual(["WiFi", "WiFi", undefined]);
  expect(parsePrinterDump(hexOf("hello"))).toMatchObject({ model: "Zebra", dpi: 203, ipAddress: undefined });
});

test("settings come as one record, in as many pieces as it takes", () => {
  const [start, end] = [hexOf('{"a":"1",'), hexOf('"b":"yes"}\0\0')];
  expect(sendParser([start, end])).toEqual({ a: "1", b: "yes" });
  expect(() => sendParser([start])).toThrow(
    expect.objectContaining({ code: ZebraErrors.CODES.DETAILS_PARSE }),
  );
});

test("hexadecimal text becomes text, bits and temperatures", () => {
  expect([hex2Str("4a6f65"), hex2Str("4a0"), hex2Str(null), hex2Str("00").length]).toEqual([
    "Joe",
    "J\0",
    "",
    1,
  ]);
  expect(hex2BinaryStr("0f")).toBe("00001111");
  expect(reverseHex("0x01020304")).toBe("0x04030201");
  expect([reverseHex2Cel("0000c841"), reverseHex2Cel("00c841")]).toEqual(["25.0°C", undefined]);
});

test("new prefixes of serial numbers take the place of the old", () => {
  const prefixes = "36J|50J|50N|D0J|D2J|D8J|D8N|DAJ|DFJ|DFN|GJV|GVM|HDW|T1N";
  expect(ZebraPrinterConstant.ZEBRA_PRINTER_NAME_REGEX.source).toBe(`^(?:${prefixes})[0-9]{6,9}`);
  ZebraPrinterConstant.updatePrinterPrefixes(["ABC"]);
  expect([isZebraSerial("ABC123456"), isZebraSerial("50J123456")]).toEqual([true, false]);
  ZebraPrinterConstant.updatePrinterPrefixes(prefixes.split("|"));
});
