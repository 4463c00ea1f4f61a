/*
 * Checks the reading of scales, from single lines up to a scale that falls silent. Single lines go
 * straight to parseLine. The other tests plug a talker into the test port, collect the states that
 * readScale reports, and move the clock by hand to let silences pass. The baud rate counter of
 * readScale outlives a listener, so later ones start where earlier ones stopped.
 */
import { expect, onTestFinished, test } from "vitest";
import { VirtualScale } from "../../server/scales/virtualScale";
import { clock } from "../platform/clock";
import { testSerial } from "../platform/serial/index.node";
import { driveClock } from "../testing/clock";
import { readScale, type ScaleState } from "./readScale";
import { parseLine, type ScaleFormatName, scaleFormats } from "./scaleFormats";

const time = driveClock();

// Without a value the line must be unreadable. "WS" and "WU" need six digits, and a minus sign
// doesn't count as one. A control character before the weight does no harm, but one between its
// digits spoils the line.
test.each<[line: string, value?: number | "outOfRange" | "tare", unit?: string, isStable?: boolean]>([
  ["WS000500", 500, "g", true],
  ["WU-00012\r", undefined],
  ["WU-000012\r", -12, "g", false],
  ["WS00500", undefined],
  ["ST,GS,-   1.234  kg\r", -1.234, "kg", true],
  ["US,NT,  12 lb", 12, "lb", false],
  ["ST,TR,  12 lb", "tare"],
  ["ST,GS,  12", undefined],
  ["OV,GS,  99.9 kg", "outOfRange"],
  ["ST NT 12.5 g", 12.5, "g", true],
  ["OL NT 99999 g", "outOfRange"],
  ["ST TR 12.5 g", "tare"],
  ["ST NT 12.5 pcs", undefined],
  ["US,GS, 1.234 KG", 1.234, "kg", false],
  ["ST NT 12.5 G", 12.5, "g", true],
  ["S 500G", 500, "g", true],
  ["ST,GS:  0.500KG", 0.5, "kg", true],
  ["S 500g", 500, "g", true],
  ["U -1.25kgG\r", -1.25, "kg", false],
  [" 1250LG", 1250, "lb", true],
  ["- 2.50LNM\r", -2.5, "lb", false],
  ["  2.50LGI", undefined],
  ["  2.50LGO", "outOfRange"],
  ["ST,GS:  0.500kg and more", 0.5, "kg", true],
  ["S,GS: -0.500kg", -0.5, "kg", false],
  ["V,GS:  0.500kg", "outOfRange"],
  ["\u0002  12.50LG\r", 12.5, "lb", true],
  ["\u0002ST,GS,   1.234  kg\u0003\r", 1.234, "kg", true],
  ["S 5\u000200g", undefined],
  ["ST,GS: --UL-- kg", "outOfRange"],
  ["", undefined],
])("%j weighs %s %s", (line, value, unit, isStable) => {
  const said = parseLine(line);
  if (typeof value === "number") expect(said).toMatchObject({ value, unit, isStable });
  else expect(said).toBe(value);
});

/** Returns the array to which every state of the scale is added. */
function listen(talk: Parameters<typeof testSerial.plugIn>[1]): ScaleState[] {
  // The talker has to be plugged in first, since readScale opens the stream at once. The array
  // goes on filling after it is returned.
  const heard: ScaleState[] = [];
  testSerial.plugIn("scale", talk);
  onTestFinished(readScale("scale", (state) => heard.push(state)));
  return heard;
}
const weights = (heard: readonly ScaleState[]) =>
  heard.map((state) => (typeof state === "object" ? (state?.value ?? null) : state));

test("a line that comes in pieces gives its weight once, wherever it was cut", () => {
  // Each line has nine characters, so the starts from 0 to 8 cut the first one at every place.
  const lines = " 1250LG\r\n 1250LG\r\n 1250LG\r\n";
  for (let length = 1; length <= lines.length; length += 1)
    for (let start = 0; start < 9; start += 1) {
      const heard = listen((_rate, tell) => {
        for (let at = start; at < lines.length; at += length) tell(lines.slice(at, at + length));
        return () => {};
      });
      // The first line is dropped: its beginning may be missing.
      expect(weights(heard)).toEqual([1250, 1250]);
    }
});

test.each(Object.keys(scaleFormats) as ScaleFormatName[])("a scale is followed in %s", async (format) => {
  const scale = new VirtualScale("scale");
  scale.set({ format });
  const heard = listen((rate, tell) => scale.talk(rate, tell));
  const last = () => heard.at(-1);
  await time.advance(5000);
  expect(last()).toMatchObject({ value: 0, isStable: true });
  // The baud rate that worked is kept, so 600 ms are enough here. A wrong one would cost 3000 ms
  // of silence first.
  const heardNext = listen((rate, tell) => scale.talk(rate, tell));
  await time.advance(600);
  expect(heardNext.at(-1)).toMatchObject({ value: 0 });

  scale.set({ load: 500 });
  await time.advance(400);
  expect(last()).toMatchObject({ isStable: false });
  await time.advance(2000);
  // The same load in each unit a format may report, as the scale rounds it: 500 g are 1.1 lb. Any
  // other unit finds no entry and fails.
  const expected = { g: 500, kg: 0.5, lb: 1.1 };
  expect(expected).toMatchObject({
    [(last() as { unit: string }).unit]: (last() as { value: number }).value,
  });

  scale.set({ sways: true });
  await time.advance(1000);
  expect(last()).toMatchObject({ isStable: false });
  scale.set({ sways: false, load: 25_000 });
  await time.advance(2000);
  // Some scales have no word for "out of range".
  expect(["outOfRange", null]).toContain(last());
});

test("a scale that counts pieces stays silent, and is heard again once it weighs", async () => {
  // Such a line is reported as null but doesn't restart the wait for a reading. So silence comes
  // after 3000 ms although lines keep arriving, and from then on unreadable lines are no longer
  // reported.
  let line = "ST NT 12 pcs";
  const heard = listen((_rate, tell) => {
    const timer = clock.setInterval(() => tell(`${line}\n`), 200);
    return () => clock.clearInterval(timer);
  });
  await time.advance(10_000);
  const silence = heard.indexOf("silent");
  expect(new Set(heard.slice(0, silence))).toEqual(new Set([null]));
  expect(new Set(heard.slice(silence))).toEqual(new Set(["silent"]));
  // The running timer reads this variable at each tick, so the same talker now sends grams.
  line = "ST NT 12 g";
  await time.advance(3000);
  expect(weights(heard).at(-1)).toBe(12);
});

test("the weight stays while a scale also tells its tare", async () => {
  const heard = listen((_rate, tell) => {
    // The line feed at the start completes the text that the reader drops. Without it the weight
    // itself would be lost.
    tell("\nST NT 12 g\nST TR 3 g\n");
    return () => {};
  });
  await time.advance(1000);
  expect(weights(heard)).toEqual([12]);
});

test("a scale that was switched off weighs nothing", async () => {
  const heard = listen((_rate, tell) => {
    tell("\nS 500g\n");
    return () => {};
  });
  // The wait of 3000 ms is not over yet. 200 ms later it is: readScale reports the silence and
  // opens the stream again, and the talker repeats its line, which gives the second 500.
  await time.advance(2900);
  expect(weights(heard)).toEqual([500]);
  await time.advance(200);
  expect(weights(heard)).toEqual([500, "silent", 500]);
});
