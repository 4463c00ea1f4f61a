import { type Command, Mistake } from "./commands";
import { drawBox, drawDiagonal, drawPaper, drawPicture, drawText, type Size } from "./drawing";
import type { LabelSettings } from "./labelSettings";
import { readPng } from "./readPng";

type Part = (place: { readonly x: number; readonly y: number }) => string;

/** What came out of a printer. */
export interface PrintedLabel {
  readonly svg: string;
  readonly texts: readonly string[];
  /** PNG files. */
  readonly pictures: readonly Buffer[];
  readonly isCut: boolean;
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

/** UTF-8 as the printer's own letters, of which each has one byte. */
const misread = (text: string): string => Buffer.from(text).toString("latin1");

/** A label on its way out. */
export interface Copy {
  readonly label: PrintedLabel;
  /** After it the printer waits until somebody presses a key. */
  readonly pauses: boolean;
}

/** One label, from the command that begins it to the one that ends it. */
export class LabelFormat {
  #copies = 1;
  /** So many copies, then the printer cuts and pauses. */
  #group = 0;
  #isPauseOverridden = false;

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
  ) {}

  /** The settings are those that hold by then. */
  take({ code, parameters }: Command, settings: LabelSettings): void {
    const draw = (part: Part) => this.#draw(part, settings);
    const numbers = numbersIn(parameters);
    const [first, second] = [at(numbers, 0), at(numbers, 1)];
    switch (code) {
      case "PQ":
        [this.#copies, this.#group] = [first, second];
        this.#isPauseOverridden = parameters.split(",")[3] === "Y";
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
      case "FD": {
        const text = settings.isUnicode ? parameters : misread(parameters);
        this.#texts.push(text);
        draw((place) => drawText(place, text, this.#font, this.#block));
        break;
      }
      case "GB":
        draw((place) => drawBox(place, { width: first, height: second }, at(numbers, 2)));
        break;
      case "GD": {
        const falls = parameters.endsWith("L");
        const size = { width: first, height: second };
        draw((place) => drawDiagonal(place, size, at(numbers, 2), falls));
        break;
      }
      case "IM": {
        const png = this.memory.get(parameters);
        if (!png) throw new Mistake(`There is no picture "${parameters}"`);
        this.#pictures.push(png);
        draw((place) => drawPicture(place, readPng(png), png));
        break;
      }
      default:
      // The others are settings, which change nothing in the picture.
    }
  }

  #draw(part: Part, { home, shift, top, isInverted }: LabelSettings): void {
    if (!this.#field) throw new Mistake("Something is to be printed, but not said where");
    const { x, y } = this.#field;
    this.#drawn.push(part({ x: x + home.x - shift, y: y + home.y + (isInverted ? -top : top) }));
  }

  /** All copies. A format that only changes settings has none. */
  finish({ length, printWidth, isInverted, ignoresGaps, cuts }: LabelSettings): readonly Copy[] {
    if (this.#field) throw new Mistake("The last field has no end");
    if (this.#drawn.length === 0) return [];
    const height = ignoresGaps ? length : (this.paper.height ?? length);
    const turned = isInverted ? { width: printWidth, height: length } : undefined;
    const svg = drawPaper({ width: this.paper.width, height }, this.#drawn.join(""), turned);
    return Array.from({ length: this.#copies }, (_, copy) => {
      const endsGroup = this.#group > 0 && (copy + 1) % this.#group === 0;
      const isCut = cuts && (endsGroup || this.#group === 0);
      return {
        label: { svg, texts: this.#texts, pictures: this.#pictures, isCut },
        pauses: endsGroup && !this.#isPauseOverridden,
      };
    });
  }
}
