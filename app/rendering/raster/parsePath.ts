import { type Outline, Pen } from "../document/outline";
import { NUMBERS } from "../document/transforms";
import { arcTo } from "./arcs";

/** How many numbers each command takes. */
const LENGTHS: Readonly<Record<string, number>> = {
  M: 2,
  L: 2,
  H: 1,
  V: 1,
  Q: 4,
  T: 2,
  C: 6,
  S: 4,
  A: 7,
  Z: 0,
};

const COMMANDS = /([a-z])([^a-z]*(?:e[-+]?\d[^a-z]*)*)/gi;
/** The two flags of an arc may stand without anything between them and what follows. */
const ARC =
  /([-+.\de]+)[\s,]*([-+.\de]+)[\s,]+([-+.\de]+)[\s,]+([01])[\s,]*([01])[\s,]*([-+]?(?:\d+\.?\d*|\.\d+)(?:e[-+]?\d+)?)[\s,]*([-+]?(?:\d+\.?\d*|\.\d+)(?:e[-+]?\d+)?)/gi;

const readNumbers = (command: string, text: string): readonly number[] =>
  command === "A"
    ? [...text.matchAll(ARC)].flatMap(([, ...values]) => values.map(Number))
    : (text.match(NUMBERS) ?? []).map(Number);

/** Reads the `d` of a path. What comes after a mistake is left out, as browsers do. */
export function parsePath(text: string): Outline {
  const outline: number[] = [];
  let [startX, startY, x, y] = [0, 0, 0, 0];
  /** The last handle of a curve, which smooth ones mirror, and the pen that it belongs to. */
  let [handleX, handleY, handlePen] = [0, 0, -1];

  const draw = (command: string, isRelative: boolean, numbers: readonly number[]) => {
    const [fromX, fromY] = [x, y];
    const [baseX, baseY] = isRelative ? [x, y] : [0, 0];
    const at = (index: number) => (numbers[index] ?? 0) + (index % 2 ? baseY : baseX);
    const mirror = (pen: number) => (handlePen === pen ? [2 * x - handleX, 2 * y - handleY] : [x, y]);
    const add = (pen: number, ...values: readonly number[]) => {
      outline.push(pen, ...values);
      [x, y] = values.slice(-2) as [number, number];
      handlePen = pen;
      [handleX, handleY] = values.length > 2 ? (values.slice(-4, -2) as [number, number]) : [x, y];
    };
    if (command === "M") {
      add(Pen.Move, at(0), at(1));
      [startX, startY] = [x, y];
    } else if (command === "L") add(Pen.Line, at(0), at(1));
    else if (command === "H") add(Pen.Line, at(0), fromY);
    else if (command === "V") add(Pen.Line, fromX, (numbers[0] ?? 0) + baseY);
    else if (command === "Q") add(Pen.Quadratic, at(0), at(1), at(2), at(3));
    else if (command === "T") add(Pen.Quadratic, ...mirror(Pen.Quadratic), at(0), at(1));
    else if (command === "C") add(Pen.Cubic, at(0), at(1), at(2), at(3), at(4), at(5));
    else if (command === "S") add(Pen.Cubic, ...mirror(Pen.Cubic), at(0), at(1), at(2), at(3));
    else if (command === "A") {
      const [endX, endY] = [(numbers[5] ?? 0) + baseX, (numbers[6] ?? 0) + baseY];
      outline.push(...arcTo([x, y], [...numbers.slice(0, 5), endX, endY]));
      [x, y, handlePen] = [endX, endY, -1];
    } else {
      outline.push(Pen.Close);
      [x, y, handlePen] = [startX, startY, -1];
    }
  };

  for (const [, letter = "", rest = ""] of text.matchAll(COMMANDS)) {
    const command = letter.toUpperCase();
    const length = LENGTHS[command];
    if (length === undefined) break;
    const numbers = readNumbers(command, rest);
    if (length === 0) draw(command, false, []);
    // Further pairs after a move are lines.
    for (let at = 0; length > 0 && at + length <= numbers.length; at += length)
      draw(command === "M" && at > 0 ? "L" : command, letter !== command, numbers.slice(at, at + length));
  }
  return outline;
}
