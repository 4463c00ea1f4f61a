import { type Command, Mistake } from "./commands";
import { drawBox, drawDiagonal, drawPaper, drawPicture, drawText, type Size } from "./drawing";
import { readPng } from "./readPng";

/** What came out of a printer. */
export interface PrintedLabel {
  readonly svg: string;
  readonly texts: readonly string[];
  /** PNG files. */
  readonly pictures: readonly Buffer[];
}

/** Dots. Continuous paper has no height. */
export interface Paper {
  readonly width: number;
  readonly height?: number;
}

const numbersIn = (parameters: string): readonly number[] => parameters.split(",").map(Number);
const at = (numbers: readonly number[], index: number): number => numbers[index] ?? 0;

/** What printers take when nobody names a font. */
const SMALLEST_FONT = { width: 5, height: 9 };

/** One label, from the command that begins it to the one that ends it. */
export class LabelFormat {
  #copies = 1;
  #length: number | undefined;
  #printWidth: number;
  #origin = { x: 0, y: 0 };
  #shift = { x: 0, y: 0 };
  #isInverted = false;

  /** Where the open field begins. */
  #field: { readonly x: number; readonly y: number } | undefined;
  #font: Size = SMALLEST_FONT;
  #block: Size | undefined;

  readonly #drawn: string[] = [];
  readonly #texts: string[] = [];
  readonly #pictures: Buffer[] = [];

  constructor(
    private readonly paper: Paper,
    /** In the printer's memory, by name. */
    private readonly memory: ReadonlyMap<string, Buffer>,
  ) {
    this.#printWidth = paper.width;
  }

  take({ code, parameters }: Command): void {
    const numbers = numbersIn(parameters);
    const [first, second] = [at(numbers, 0), at(numbers, 1)];
    switch (code) {
      case "PW":
        this.#printWidth = first;
        break;
      case "LL":
        this.#length = first;
        break;
      case "LH":
        this.#origin = { x: first, y: second };
        break;
      case "LS":
        this.#shift = { ...this.#shift, x: -first };
        break;
      case "LT":
        // Counts from the edge of the paper, whichever way round the label lies on it.
        this.#shift = { ...this.#shift, y: this.#isInverted ? -first : first };
        break;
      case "PO":
        this.#isInverted = parameters === "I";
        break;
      case "PQ":
        this.#copies = first;
        break;
      case "FO":
        if (this.#field) throw new Mistake("A field begins before the last one has ended");
        this.#field = { x: first, y: second };
        break;
      case "FS":
        this.#field = undefined;
        this.#font = SMALLEST_FONT;
        this.#block = undefined;
        break;
      case "A":
        this.#font = { height: second, width: at(numbers, 2) };
        break;
      case "FB":
        this.#block = { width: first, height: second * this.#font.height };
        break;
      case "TB":
        this.#block = { width: second, height: at(numbers, 2) };
        break;
      case "FD":
        this.#texts.push(parameters);
        this.#draw((place) => drawText(place, parameters, this.#font, this.#block));
        break;
      case "GB":
        this.#draw((place) => drawBox(place, { width: first, height: second }, at(numbers, 2)));
        break;
      case "GD": {
        const falls = parameters.endsWith("L");
        const size = { width: first, height: second };
        this.#draw((place) => drawDiagonal(place, size, at(numbers, 2), falls));
        break;
      }
      case "IM": {
        const png = this.memory.get(parameters);
        if (!png) throw new Mistake(`There is no picture "${parameters}"`);
        this.#pictures.push(png);
        this.#draw((place) => drawPicture(place, readPng(png), png));
        break;
      }
      default:
      // The others are settings, which change nothing in the picture.
    }
  }

  #draw(part: (place: { readonly x: number; readonly y: number }) => string): void {
    if (!this.#field) throw new Mistake("Something is to be printed, but not said where");
    const { x, y } = this.#field;
    this.#drawn.push(part({ x: x + this.#origin.x + this.#shift.x, y: y + this.#origin.y + this.#shift.y }));
  }

  /** All copies. A format that only changes settings has none. */
  finish(): readonly PrintedLabel[] {
    if (this.#field) throw new Mistake("The last field has no end");
    if (this.#drawn.length === 0) return [];
    const height = this.paper.height ?? this.#length;
    if (!height) throw new Mistake("On continuous paper a label has to tell its length");
    const turned = this.#isInverted ? { width: this.#printWidth, height: this.#length ?? height } : undefined;
    const svg = drawPaper({ width: this.paper.width, height }, this.#drawn.join(""), turned);
    const label = { svg, texts: this.#texts, pictures: this.#pictures };
    return Array.from({ length: this.#copies }, () => label);
  }
}
