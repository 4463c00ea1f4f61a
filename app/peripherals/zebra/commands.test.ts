/*
 * Compares the exact command texts for Zebra printers with expected ones, from single builder
 * calls up to whole labels, test prints and network settings. Most cases pass a text through
 * `linesOf`, which cuts it before each caret or tilde, so that a failure points at one command and
 * the order counts too. No printer takes part: a wrong expectation here would pass unnoticed if
 * the code shared the mistake. The cases share no state except the log, whose latest entry one of
 * them reads.
 */
import { describe, expect, it, test } from "vitest";
import { recentEntries } from "../../core/logging";
import { createCommandsForAlignmentImage } from "./alignmentLabel";
import * as constants from "./constants";
import { crc16ccitt } from "./crc16";
import { convertSeparationToMediaType, createZebraString } from "./labelFormat";
import { getLabelDimensionsFromPrinter } from "./measures";
import { doCommand, getVar, setVar } from "./SGD";
import { testMessage } from "./testMessage";
import { FieldBlockJustification, MediaType } from "./values";
import { composeConfigCommand } from "./wifiConfiguration";
import { ZPLBuilder } from "./ZPLBuilder";

/** One command in each line. */
const linesOf = (text: string): readonly string[] => text.split(/(?=[\^~])/);

describe("the builder", () => {
  it("writes parameters in their places, and leaves out only the last", () => {
    const text = new ZPLBuilder()
      .labelOrigin(0, 0)
      .fieldBlock(300, 2)
      .fieldBlock(300, 2, undefined, FieldBlockJustification.Center)
      .quantity()
      .quantity(3, 1)
      .quantity(3, 1, true)
      .darkness(5)
      .adjustTearOffPosition(30)
      .adjustTearOffPosition(-7)
      .setMediaSensor(117, 254, 2, 2400, 152, 128, 50, 50, 128)
      .drawLine(0, 0, 25, 20)
      .drawLine(25, 0, 0, 20)
      .formatEnd()
      .addCommand(doCommand("device.reset"))
      .build();
    // An omitted middle parameter keeps its comma, as in `^FB300,2,,C`, because the printer tells
    // parameters apart by position. Darkness is padded to two digits and the tear-off position to
    // three behind its sign. Both lines start at 0,0, since a diagonal is placed by the upper left
    // corner of its box, and L or R says which way it leans. The last entry holds two commands, as
    // `! U1` has no caret or tilde to split at.
    expect(linesOf(text)).toEqual([
      "^LH0,0",
      "^FB300,2",
      "^FB300,2,,C",
      "^PQ1",
      "^PQ3,1",
      "^PQ3,1,0,Y",
      "~SD05",
      "~TA030",
      "~TA-007",
      "^SS117,254,002,2400,152,128,050,050,128",
      "^FO0,0",
      "^GD25,20,2,B,L",
      "^FS",
      "^FO0,0",
      "^GD25,20,2,B,R",
      "^FS",
      '^XZ! U1 do "device.reset" ""\n',
    ]);
  });

  // The check value starts from zero. The same polynomial started from 0xffff would give 0x29b1
  // for these digits, so the number also fixes the start.
  it("sends a picture with its length and its check value", () => {
    // "123456789" has this value in every list of check values.
    expect(crc16ccitt("123456789")).toBe(0x31c3);
    // The length in the command counts the nine bytes of the picture, not the twelve characters of
    // its Base64. The check value 0xab is filled up to four digits.
    const image = Buffer.from("a picture").toString("base64");
    const text = new ZPLBuilder().sendImage(image, 0xab).insertImage().build();
    expect(text).toBe(`~DYR:LABEL,P,P,9,,:B64:${image}:00AB^IMR:LABEL.PNG`);
  });
});

test("settings are read, written and run by name", () => {
  expect([getVar("a"), setVar("a", 5), doCommand("a")]).toEqual([
    '! U1 getvar "a"\n',
    '! U1 setvar "a" "5"\n',
    '! U1 do "a" ""\n',
  ]);
  // Functions, numbers and lists drop out here, so a new text among the constants is compared
  // without any change to this test.
  const texts = Object.values(constants).filter((value) => typeof value === "string");
  expect(new Set(texts).size).toBe(texts.length);
});

describe("a label's format", () => {
  const png = "data:image/png;base64,QUJD";
  const size = { width: 2, height: 1 };
  // A margin of 0 counts as not given and falls back to the default padding, which is why
  // `^FO20,10` is expected below: 0.1 inch × 203 gives 20 dots from the left, and the default
  // gives 10 from the top.
  const label = { png, size, numberToPrint: 3, printMargin: { top: 0, left: 0.1 } };
  const formatOf = (...[picture, printer, options]: Parameters<typeof createZebraString>) =>
    linesOf(createZebraString(picture, printer, options).build());
  // The check value is taken over the Base64 text after the data address has lost its beginning,
  // while the length 3 is that of the decoded bytes.
  const picture = `~DYR:LABEL,P,P,3,,:B64:QUJD:${crc16ccitt("QUJD").toString(16).toUpperCase().padStart(4, "0")}`;

  it("is the same for most printers", () => {
    // There is no `^LL` here, because the length is sent only for continuous stock or on request.
    expect(formatOf(label, { dpi: 203 })).toEqual([
      "^XA",
      "^MNA",
      "^PON",
      "^LS0",
      "^LT0",
      "^LH0,0",
      "^PW406",
      picture,
      "^FO20,10",
      "^IMR:LABEL.PNG",
      "^FS",
      "~SD20",
      "^PQ3,0",
      "^PR4",
      "^XSN,N,N",
      "^XZ",
    ]);
    const configuration = { labelHorizontalOffset: 4, labelVerticalOffset: -3, labelOrientation: "Inverted" };
    const options = {
      shouldAlwaysSendLength: true,
      mediaType: MediaType.MarkSensing,
      printSpeed: 6,
      printDarkness: 8,
    };
    const turned = formatOf({ ...label, numberToPrint: undefined }, { dpi: 300, configuration }, options);
    // Both offsets change their sign, 4 to `^LS-4` and -3 to `^LT3`. The length is 1 inch × 300
    // dpi.
    expect(turned.slice(1, 7)).toEqual(["^MNM", "^LL300", "^POI", "^LS-4", "^LT3", "^LH0,0"]);
    expect(turned).toEqual(expect.arrayContaining(["~SD08", "^PQ1,0", "^PR6"]));
  });

  it("is cut where the stock has no labels of its own", () => {
    const commandsFor = (labelSize?: string, mediaType?: MediaType) => {
      const printer = { dpi: 203, labelSize, configuration: { cutterInstalled: true } };
      const commands = formatOf(label, printer, { mediaType });
      // The fourth command from the end is the quantity; speed, calibration and the end of the
      // format follow it. A command added behind the quantity would move this index.
      return [commands.slice(1, commands.indexOf("^PON")), commands.at(-4)];
    };
    const cut = [["^MMC", "^MNN", "^LL203"], "^PQ3,1,0,Y"];
    expect(commandsFor("2")).toEqual(cut);
    // A cutter together with a size that has no height makes the stock a roll, and that overrides
    // the media type asked for.
    expect(commandsFor(undefined, MediaType.WebSensing)).toEqual(cut);
    expect(commandsFor("2x1", MediaType.Continuous)).toEqual(cut);
    // A known height and gaps between labels mean that nothing is cut, so the cutter is switched
    // to tearing off explicitly.
    expect(commandsFor("2x1", MediaType.WebSensing)).toEqual([["^MMT", "^MNW"], "^PQ3,0"]);
  });

  it("has its place on a QLn, whichever way it is moved", () => {
    const placeOf = (labelHorizontalOffset?: number, labelVerticalOffset?: number) =>
      formatOf(label, {
        dpi: 203,
        model: "ZQLn320",
        configuration: { labelHorizontalOffset, labelVerticalOffset },
      }).slice(3, 6);
    expect(placeOf()).toEqual(["^LT-20", "^LH0,6", "^LS0"]);
    expect(placeOf(5, 3)).toEqual(["^LT-20", "^LH5,3", "^LS0"]);
    // Negative offsets can't go into the origin, which stays at 0,0. The vertical one is added to
    // the label top, -20 - 3 = -23, and the horizontal one becomes a shift of 5.
    expect(placeOf(-5, -3)).toEqual(["^LT-23", "^LH0,0", "^LS5"]);
    const qln = formatOf(label, { dpi: 203, model: "ZQLn320" });
    expect(qln.slice(-3)).toEqual(["^MMT", "~TA030", "^XZ"]);
  });

  it("is printed also where its size looks wrong, which the log then tells", () => {
    const [width] = formatOf({ ...label, size: { width: 0.2, height: 1 } }, {}).filter((line) =>
      line.startsWith("^PW"),
    );
    // 0.2 inch × 203 dpi is 40.6 dots, and the fraction is dropped. The result lies below the
    // limit of 50, which causes the log entry but doesn't stop the label.
    expect(width).toBe("^PW40");
    expect(recentEntries().at(-1)).toMatchObject({
      signature: "SUSPICIOUS_PRINT_WIDTH",
      fields: { json: '{"dpi":203,"width":0.2,"height":1}' },
    });
  });

  it("knows the media from how its labels are told apart", () => {
    const separations = ["CONTINUOUS", "MARK", "GAP", "NOTCH", "HOLE", undefined];
    // A hole and a missing value have no entry in the table, so both end in automatic detection.
    expect(separations.map(convertSeparationToMediaType)).toEqual(["N", "M", "W", "W", "A", "A"]);
  });
});

test("a label's size in dots comes from the printer, as far as it is known", () => {
  const sizes = [
    { dpi: 203, labelSize: "2x1" },
    { dpi: 300, labelSize: "4" },
    {},
    { dpi: 0, labelSize: "wide" },
  ];
  // A size without a height counts as square, so "4" at 300 dpi gives 1200 both ways. Without a
  // usable size or resolution, one inch at 203 dpi is assumed.
  expect(sizes.map(getLabelDimensionsFromPrinter)).toEqual([
    { widthPx: 406, heightPx: 203 },
    { widthPx: 1200, heightPx: 1200 },
    { widthPx: 203, heightPx: 203 },
    { widthPx: 203, heightPx: 203 },
  ]);
});

test("a test print stands in the middle, and never above its margin", () => {
  const short = linesOf(
    testMessage(`Kevra${constants.LINE_BREAK}D8J193512345`, { dpi: 203, labelSize: "2x1" }),
  );
  // Two lines of 30 dots leave (203 - 60) / 2 = 71.5 dots above them, hence 71. The block is 406 -
  // 2 × 10 = 386 dots wide.
  expect(short).toEqual([
    "^XA",
    "^CI28",
    "^PON",
    "^PW406",
    "^MNA",
    "^LS0",
    "^LT0",
    "^LH0,0",
    "^FO10,71",
    "^A0N,30,30",
    "^FB386,6",
    `^FDKevra${constants.LINE_BREAK}D8J193512345`,
    "^FS",
    "~SD20",
    "^PQ1",
    "^PR14",
    "^XZ\n",
  ]);
  expect(testMessage("word ".repeat(100), { dpi: 203, labelSize: "2x1" })).toContain("^FO10,10");
});

test("the alignment label shows the box of the content where labels have it", () => {
  const printer = { dpi: 203, labelSize: "2x1" };
  const label = createCommandsForAlignmentImage(printer);
  for (const part of [
    "^FO10,10^GB385,182,2^FS",
    "^FO178,15^FDTop^FS^FO208,15^FDNormal^FS",
    "^FO153,71^TBN,100,60",
  ])
    expect(label).toContain(part);
  expect(label.match(/\^G[BD]/g)).toHaveLength(21);
  const configuration = { labelHorizontalOffset: 1, labelVerticalOffset: 2, labelOrientation: "Inverted" };
  const beginningOf = (changes: Parameters<typeof createCommandsForAlignmentImage>[0]) =>
    linesOf(createCommandsForAlignmentImage({ ...printer, ...changes }, MediaType.MarkSensing)).slice(1, 8);
  expect(beginningOf({ configuration })).toEqual([
    "^POI",
    "^LS-1",
    "^LT-2",
    "^LH0,0",
    "^MNM",
    "~SD20",
    "^PR14",
  ]);
  const roll = { labelSize: "2", configuration: { cutterInstalled: true } };
  // The mark sensing passed in gives way to the roll, as with ordinary labels. The length is 406
  // because the roll counts as square, 2 inches × 203.
  expect(beginningOf(roll).slice(4)).toEqual(["^MMC", "^MNN", "^LL406"]);
  expect(beginningOf({ model: "QLn320" }).slice(1, 4)).toEqual(["^LT-20", "^LH0,6", "^LS0"]);
});

test("a printer joins a network with its key, never with its password", () => {
  const command = composeConfigCommand("IEEE", "password");
  // From the test vectors of IEEE 802.11i.
  expect(command).toContain(
    "^WX09,f42c6fc52df0ebef9ebb4b90b38a5f902e83fe1b135a70e23aed762e9710a12e^JUS^XZ\n! U1 setvar",
  );
  expect(command).not.toContain("password");
  const open = composeConfigCommand("Harborside guests", "");
  expect(open).toContain("^WSHarborside guests,I,L,,,,^NBS^WLOFF,,^WKOFF,,,,^WX01^JUS^XZ\n");
  expect(open).toBe(composeConfigCommand("Harborside guests"));
  expect(open.endsWith('! U1 setvar "bluetooth.discoverable" "on"\n')).toBe(true);
  // A caret or tilde would begin a new command inside the name, and a comma would end the
  // parameter, so such names are refused instead of being sent.
  for (const name of ["a^b", "a~b", "a,b"]) expect(() => composeConfigCommand(name)).toThrow("command");
});
