import { clock, type TimerHandle } from "../platform/clock";
import { serial } from "../platform/serial";
import { BAUD_RATES, OUT_OF_RANGE, parseLine, type WeightReading } from "./scaleFormats";

/** It is switched off, or speaks another language. */
export const SILENT = "silent";

/** Nothing for a line that cannot be read. */
export type ScaleState = WeightReading | typeof OUT_OF_RANGE | typeof SILENT | null;

/** Milliseconds. Scales say several times a second what they weigh. */
const LONGEST_SILENCE = 3000;
/** Longer than any line: what comes without a line feed is noise. */
const LONGEST_LINE = 200;

/** How many speeds were tried. A scale keeps its own, so whoever listens next begins with the last one. */
let rates = 0;

/** Gives the function that takes the pieces. What comes before the first line feed may be the end of a line, and is dropped. */
function createLineReader(onLine: (line: string) => void): (piece: string) => void {
  let rest: string | undefined;
  return (piece) => {
    const [end = "", ...lines] = piece.split("\n");
    if (lines.length === 0) {
      if (rest !== undefined) rest = rest.length < LONGEST_LINE ? rest + end : undefined;
      return;
    }
    if (rest !== undefined) onLine(rest + end);
    rest = lines.pop() ?? "";
    for (const line of lines) onLine(line);
  };
}

/**
 * Follows what a scale weighs, at whatever speed it talks. Gives the function that ends it.
 */
export function readScale(deviceId: string, onState: (state: ScaleState) => void): () => void {
  let stop = () => {};
  let timer: TimerHandle;

  const waitForReading = () => {
    clock.clearTimeout(timer);
    timer = clock.setTimeout(() => {
      onState(SILENT);
      stop();
      rates += 1;
      listen();
    }, LONGEST_SILENCE);
  };
  const listen = () => {
    const baudRate = BAUD_RATES[rates % BAUD_RATES.length] ?? 0;
    const readLine = createLineReader((line) => {
      if (line.trim() === "") return;
      const state = parseLine(line);
      onState(state ?? null);
      if (state) waitForReading();
    });
    stop = serial.stream({ deviceId, baudRate }, readLine);
    waitForReading();
  };

  listen();
  return () => {
    clock.clearTimeout(timer);
    stop();
  };
}
