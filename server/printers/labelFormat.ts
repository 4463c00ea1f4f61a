import { type Command, Mistake } from "./commands";
import { drawBox, drawDiagonal, drawPaper, drawPicture, drawText, type Size } from "./drawing";
import type { LabelSettings } from "./labelSettings";
import { readPng } from "./readPng";

type Part = (place: { readonly x: number; readonly y: number }) => string;

/** A label as it was printed. */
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

/** The largest rolls have fewer labels. Without a limit, a digit too many takes all of the server's memory. */
const MOST_COPIES = 20_000;

/** The font that printers take when nobody names one. */
const SMALLEST_FONT = { width: 5, height: 9 };

/** What a printer makes of UTF-8 while it takes every byte for a letter. */
const misread = (text: string): string => Buffer.from(text).toString("latin1");

/** A label on its way out. */
export interface Copy {
  readonly label: PrintedLabel;
  /** The printer waits after this label until somebody presses a key. */
  readonly pauses: boolean;
}

/** One label, from the command that begins it to the one that ends it. */
export class LabelFormat {
  #copies = 1;
  /** After each group of so many copies the printer cuts and pauses. */
  #group = 0;
  #isPauseOverridden = false;

  /** Position of the field that is being read. */
  #field: { readonly x: number; readonly y: number } | undefined;
  #font: Size = SMALLEST_FONT;
  #block: Size | undefined;

  readonly #drawn: string[] = [];
  readonly #texts: string[] = [];
  readonly #pictures: Buffer[] = [];

  constructor(
    private readonly paper: Paper,
    /** Pictures in the printer's memory, by name. */
    private readonly memory: ReadonlyMap<string, Buffer>,
  ) {}

  /** Carries out a command, by the settings that hold at that point of the label. */
  take({ code, parameters }: Command, settings: LabelSettings): void {
    const draw = (part: Part) => this.#draw(part, settings);
    const numbers = numbersIn(parameters);
    const [first, second] = [at(numbers, 0), at(numbers, 1)];
    switch (code) {
      case "PQ":
        if (first > MOST_COPIES) throw new Mistake("No roll has so many labels");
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
      // All other commands are settings, which `changeSettings` reads.
    }
  }

  #draw(part: Part, { home, shift, top, isInverted }: LabelSettings): void {
    if (!this.#field) throw new Mistake("Something is to be printed, but not said where");
    const { x, y } = this.#field;
    this.#drawn.push(part({ x: x + home.x - shift, y: y + home.y + (isInverted ? -top : top) }));
  }

  /** Gives all copies, or none of a format that only changes settings. */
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
