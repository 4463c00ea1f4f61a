/*
 * Sends a virtual printer the texts that the application makes, and checks what it prints, answers
 * and calls mistakes. Each test gets a new printer. `open` begins a conversation, and the answers
 * and ends of all conversations gather in two shared variables, which `ask` and `status` read. The
 * tests go from whole and spoilt labels to settings that outlast a label, trouble that holds
 * labels back, and a restart with new firmware.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { encodePng } from "../../app/core/png";
import { createCommandsForAlignmentImage } from "../../app/peripherals/zebra/alignmentLabel";
import {
  CALIBRATION_MESSAGE,
  CANCEL_ALL,
  getUpdatePrinterFirmwareCommand,
  HOST_IDENT_COMMAND,
  HOST_STATUS_COMMAND,
  PAUSE,
  UNPAUSE,
} from "../../app/peripherals/zebra/constants";
import { isValidHostInfo } from "../../app/peripherals/zebra/hostIdent";
import { isValidHostStatus, parsePrinterStatus } from "../../app/peripherals/zebra/hostStatus";
import { createZebraString } from "../../app/peripherals/zebra/labelFormat";
import { getVar, setVar } from "../../app/peripherals/zebra/SGD";
import { testMessage } from "../../app/peripherals/zebra/testMessage";
import { composeConfigCommand } from "../../app/peripherals/zebra/wifiConfiguration";
import { hex } from "../../app/platform/hex";
import { stopClock } from "../../app/testing/clock";
import { testModel } from "../../app/testing/printer.node";
import { VirtualPrinter } from "./virtualPrinter";

const png = Buffer.from(encodePng({ width: 8, height: 1, bits: Uint8Array.of(0b10100000) }));
const label = (copies = 1, picture = png) =>
  createZebraString(
    { png: picture.toString("base64"), numberToPrint: copies, size: { width: 2, height: 1 } },
    {},
  ).build();
/**
 * The width has to be a multiple of 8, as each byte holds eight dots.
 */
const blank = (width: number, height: number) =>
  Buffer.from(encodePng({ width, height, bits: new Uint8Array((width / 8) * height) }));

let printer: VirtualPrinter;
let answers: string[];
let ends: number;
beforeEach(() => {
  printer = new VirtualPrinter(testModel);
  answers = [];
  ends = 0;
});

/**
 * Each call opens a line of its own to the same printer, so pieces of one command have to go
 * through the same `say`. Texts leave as UTF-8.
 */
const open = () => {
  const conversation = printer.converse({
    answer: (text) => answers.push(text),
    end: () => (ends += 1),
  });
  return { say: (text: string) => conversation.receive(Buffer.from(text)) };
};
/**
 * Takes the answers out of the shared list, so that the next question doesn't get them again. A
 * printer that says nothing gives "".
 */
const ask = (question: string) => {
  open().say(question);
  return answers.splice(0).join("");
};
/**
 * Answers hold one letter for each byte, so latin1 gives the bytes back before the application's
 * own parser reads them. Only the names of flags that are true remain.
 */
const status = () => {
  const state = parsePrinterStatus(hex(Buffer.from(ask(HOST_STATUS_COMMAND), "latin1")));
  return Object.keys(state).filter((key) => state[key as keyof typeof state]);
};

it("prints a label from pieces that end anywhere", () => {
  const text = label(2);
  const { say } = open();
  for (let at = 0; at < text.length; at += 7) say(text.slice(at, at + 7));
  expect(printer.mistakes).toEqual([]);
  expect(printer.labels).toHaveLength(2);
  expect(printer.labels[0]?.pictures).toEqual([png]);
  // The paper in dots: 2 by 1 inches at 203 dpi are 406 by 203.
  expect(printer.labels[0]?.svg).toContain('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 406 203"');
  expect(printer.labels[0]?.svg).toContain('<image x="10" y="10" width="8" height="1"');
});

it("understands all that the application says to printers", () => {
  const { say } = open();
  say(testMessage("Kevra <test>\\&over WiFi", { dpi: 203, labelSize: "2x1" }));
  say(createCommandsForAlignmentImage({ dpi: 203, labelSize: "2x1" }));
  say(CALIBRATION_MESSAGE + composeConfigCommand("Office", "a passphrase"));
  say(setVar("ezpl.print_width", 406) + getVar("ezpl.print_width"));
  // Only the test message and the alignment image print, and only `getVar` is answered.
  expect([printer.mistakes, printer.labels.length, answers]).toEqual([[], 2, ['"406"']]);
  expect(printer.labels[0]?.texts).toEqual(["Kevra <test>\\&over WiFi"]);
  // `\&` breaks the line, so the first text element ends before "over WiFi", while `texts` keeps
  // the whole field as it was sent.
  expect(printer.labels[0]?.svg).toContain(">Kevra &lt;test&gt;</text>");
});

// Each case spoils one thing in a good label. A `replace` that finds nothing would leave the label
// good, and the case would fail. 99999999 still has the form of `^PQ`, but is more than the 20,000
// copies that `LabelFormat` allows. The blank picture needs 3000 × (1 + 4000) = 12,003,000 bytes
// at one bit for each dot, above the 8,388,608 of `readPng`.
it.each([
  ["a command that nobody knows", (text: string) => text.replace("^PR4", "^QQ4")],
  ["parameters of another form", (text: string) => text.replace("~SD20", "~SDYES")],
  ["more copies than any roll has labels", (text: string) => text.replace("^PQ1", "^PQ99999999")],
  ["one comma too few before the picture", (text: string) => text.replace(",,:B64", ",:B64")],
  ["a picture that changed on its way", (text: string) => text.replace(":B64:iVBOR", ":B64:iVBOr")],
  ["a picture that nobody has sent", (text: string) => text.replace("LABEL.PNG", "OTHER.PNG")],
  ["a picture larger than any label", () => label(1, blank(32_000, 3000))],
  ["a field without an end", (text: string) => text.replace("^FS", "")],
])("prints no label with %s, and says so", (_what, spoil) => {
  const { say } = open();
  say(spoil(label()));
  expect([printer.labels.length, printer.mistakes.length]).toEqual([0, 1]);
  // The good label takes the same line, so a mistake must not spoil what follows it.
  say(label());
  expect(printer.labels).toHaveLength(1);
});

describe("what a label sets", () => {
  /** Where a text of a new label is printed, and how the printer reads it. */
  const print = (commands: string) => {
    open().say(`^XA${commands}^FO10,10^FDKüche^FS^XZ`);
    const { svg = "", texts = [] } = printer.labels.at(-1) ?? {};
    // Gives x, y and the text of the newest label. The pattern stops at the decimal point: the
    // baseline is 10 + 9 × 0.8 = 17.2, which is read as 17.
    return [...(/<text x="(-?\d+)" y="(-?\d+)/.exec(svg) ?? []).slice(1).map(Number), ...texts];
  };

  it("holds for the labels after it until the printer is switched off", () => {
    const first = print("");
    // Home moves the field right and down, shift moves it left, and top is added to y: x is 11,
    // and y goes from 17 to 20.
    const changed = [10 + 4 - 3, Number(first[1]) + 5 - 2, "Küche"];
    expect(print("^LH4,5^LS3^LT-2^CI28")).toEqual(changed);
    expect(print("")).toEqual(changed);
    printer.restart();
    // Without `^CI28` each byte is a letter again, and the "ü" has two bytes in UTF-8.
    expect([print(""), first[2]]).toEqual([first, "KÃ¼che"]);
    // This format prints nothing, but its shift would hold for the next label if going silent did
    // not count as switching off.
    open().say("^XA^LS7^XZ");
    printer.set({ isSilent: true });
    printer.set({ isSilent: false });
    expect([print(""), printer.mistakes]).toEqual([first, []]);
  });

  it.each(["^LH-5,3", "^LT-121", "^PR15", "~SD31"])(
    "is passed over when it is out of range: %s",
    (command) => {
      // The mistakes are counted before the plain label is printed for comparison. In `^LH-5,3`
      // one number out of range is enough to drop both.
      expect([print(command), printer.mistakes.length]).toEqual([print(""), 1]);
    },
  );

  it("cuts, and waits for a key unless it is told not to", () => {
    printer = new VirtualPrinter({ ...testModel, paper: { width: 2 }, hasCutter: true });
    // Groups of one: each copy is cut and followed by a pause, so the first comes out and two
    // wait. Two keys release those, and the last pause needs a third.
    print("^MMC^MNN^LL203^PQ3,1");
    expect([printer.labels.map(({ isCut }) => isCut), status()]).toEqual([
      [true],
      ["canCommunicate", "hasError", "paused"],
    ]);
    open().say(UNPAUSE + UNPAUSE);
    expect(printer.labels).toHaveLength(3);
    open().say(UNPAUSE);
    // Only the second copy ends a group of two, so it alone is cut. The Y leaves out the pause,
    // and all three come out at once.
    print("^PQ3,2,0,Y");
    expect(printer.labels.slice(3).map(({ isCut }) => isCut)).toEqual([false, true, false]);
    open().say(setVar("media.printmode", "T"));
    print("");
    expect([printer.labels.at(-1)?.isCut, printer.mistakes]).toEqual([false, []]);
  });

  it("is told when it does not fit what the printer has", () => {
    // Both commands are told as mistakes, yet the label is printed.
    print("^MMC^MNN");
    expect([printer.labels.length, printer.mistakes.length]).toEqual([1, 2]);
  });
});

describe("a printer in trouble", () => {
  it("keeps its labels until it can go on", () => {
    printer.set({ labelsLeft: 1 });
    open().say(label(3));
    expect([printer.labels.length, status()]).toEqual([1, ["canCommunicate", "hasError", "paperOut"]]);
    // New paper doesn't help while the lid is open, so the two other copies still wait.
    printer.set({ labelsLeft: 100, isLidOpen: true });
    expect([printer.labels.length, status()]).toEqual([1, ["canCommunicate", "hasError", "lidOpen"]]);
    // The pause arrives while the lid is open, and goes on holding the labels once the lid is
    // closed.
    open().say(PAUSE);
    printer.set({ isLidOpen: false });
    expect([printer.labels.length, status()]).toEqual([1, ["canCommunicate", "hasError", "paused"]]);
    open().say(UNPAUSE);
    expect([printer.labels.length, status()]).toEqual([3, ["canCommunicate"]]);
    // The pause keeps the label waiting long enough to be cancelled; otherwise it would be printed
    // before `CANCEL_ALL` is read.
    open().say(PAUSE + label() + CANCEL_ALL + UNPAUSE);
    expect(printer.labels).toHaveLength(3);
  });

  it("loses its line in the middle of a label, or says nothing at all", () => {
    printer.cutAfter(100);
    open().say(label());
    expect([printer.labels.length, ends]).toEqual([0, 1]);
    printer.set({ isSilent: true });
    open().say(label() + HOST_STATUS_COMMAND);
    expect([printer.labels, answers, printer.isReachableAt(9100)]).toEqual([[], [], false]);
    printer.set({ isSilent: false });
    expect(status()).toEqual(["canCommunicate"]);
  });
});

it("answers as a real one, and has new firmware when it is back after it was told to fetch it", async () => {
  const time = stopClock();
  const isWhole = (check: (piece: string) => boolean, answer: string) =>
    check(hex(Buffer.from(answer, "latin1")));
  expect(isWhole(isValidHostStatus, ask(HOST_STATUS_COMMAND))).toBe(true);
  expect(isWhole(isValidHostInfo, ask(HOST_IDENT_COMMAND))).toBe(true);
  // The line break is needed: the reader takes a line of settings as whole only when it finds one.
  expect(JSON.parse(ask('{}{"device.product_name":null,"device.cutter_installed":null}\n'))).toEqual({
    "device.product_name": "ZD421",
    "device.cutter_installed": "no",
  });
  open().say(getUpdatePrinterFirmwareCommand("V93.21.27Z"));
  // The lines of the earlier questions were never closed, so more than one may end here.
  expect(ends).toBeGreaterThan(0);
  expect([ask(HOST_IDENT_COMMAND), printer.isReachableAt(9100)]).toEqual(["", false]);
  // The printer stays away until the stopped clock is moved on.
  await time.advance(10_000);
  expect(ask(HOST_IDENT_COMMAND)).toContain("V93.21.27Z");
});
