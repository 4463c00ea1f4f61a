import { clock, type TimerHandle } from "../platform/clock";
import { serial } from "../platform/serial";
import { BAUD_RATES, type OUT_OF_RANGE, parseLine, TARE, type WeightReading } from "./scaleFormats";

/** The scale is switched off, or sends lines in a format we don't know. */
export const SILENT = "silent";

/** Null after a line that could not be read. */
export type ScaleState = WeightReading | typeof OUT_OF_RANGE | typeof SILENT | null;

/** Milliseconds. Scales send their weight several times a second. */
const LONGEST_SILENCE = 3000;
/** Longer than any line of a scale: so much text without a line feed is noise. */
const LONGEST_LINE = 200;

/** Number of baud rates tried so far. A scale keeps its baud rate, so the next listener begins with the last one. */
let rates = 0;

/** Joins pieces of text to lines. Text before the first line feed is dropped, as it may be the end of a line. */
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

/** Reports what a scale weighs, trying all baud rates until its lines can be read. Returns a function that stops it. */
export function readScale(deviceId: string, onState: (state: ScaleState) => void): () => void {
  let stop = () => {};
  let timer: TimerHandle;
  let isSilent = false;

  const waitForReading = () => {
    clock.clearTimeout(timer);
    timer = clock.setTimeout(() => {
      isSilent = true;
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
      // After a silence only a weight tells that the scale is there again.
      if (state === TARE || (isSilent && !state)) return;
      isSilent = false;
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
