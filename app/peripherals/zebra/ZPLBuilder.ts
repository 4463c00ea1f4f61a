import {
  type ConfigAction,
  type FieldBlockJustification,
  type FieldOriginJustify,
  FileDataFormat,
  FileLocation,
  FileType,
  type FontOrientation,
  type MediaType,
  Orientation,
  type PostPrintAction,
  type ZebraHostQueryType,
} from "./values";

/** Dots. */
const LINE_THICKNESS = 2;

type Parameter = string | number | undefined;

/**
 * Joins a command's parameters. Their meaning depends on their place, so a missing one keeps its comma, unless none
 * follows.
 */
const list = (...parameters: readonly Parameter[]): string => {
  const last = parameters.findLastIndex((parameter) => parameter !== undefined);
  return parameters.slice(0, last + 1).join(",");
};

const digits = (value: number, count: number): string =>
  (value < 0 ? "-" : "") + String(Math.abs(value)).padStart(count, "0");

const letterOf = (flag: boolean): string => (flag ? "Y" : "N");

/** Writes a label's commands in the order of the calls. Places and lengths are in dots. */
export class ZPLBuilder {
  readonly #commands: string[] = [];
  /** Where the printer keeps the picture that was sent. */
  #image = "";

  build(): string {
    return this.#commands.join("");
  }
  toString(): string {
    return this.build();
  }

  addCommand(text: string): this {
    this.#commands.push(text);
    return this;
  }
  formatStart(): this {
    return this.addCommand("^XA");
  }
  formatEnd(): this {
    return this.addCommand("^XZ");
  }

  // Commands for the label as a whole.

  orientation(letter: string): this {
    return this.addCommand(`^PO${letter}`);
  }
  width(dots: number): this {
    return this.addCommand(`^PW${Math.floor(dots)}`);
  }
  labelLength(dots: number): this {
    return this.addCommand(`^LL${dots}`);
  }
  labelOrigin(x: number, y: number): this {
    return this.addCommand(`^LH${list(x, y)}`);
  }
  /** A negative value moves the content to the right. */
  shiftHorizontally(dots: number): this {
    return this.addCommand(`^LS${dots}`);
  }
  /** A negative value moves the content up. */
  shiftVertically(dots: number): this {
    return this.addCommand(`^LT${dots}`);
  }
  media(type: MediaType): this {
    return this.addCommand(`^MN${type}`);
  }
  postPrint(action: PostPrintAction): this {
    return this.addCommand(`^MM${action}`);
  }
  /** From 0 to 30. */
  darkness(level: number): this {
    return this.addCommand(`~SD${digits(level, 2)}`);
  }
  /** Inches per second, from 1 to 14. */
  speed(inches: number): this {
    return this.addCommand(`^PR${inches}`);
  }
  /** After each `pauseAndCut` labels the printer cuts. Unless it `onlyCuts`, it then waits until somebody presses a key. */
  quantity(count = 1, pauseAndCut?: number, onlyCuts = false): this {
    return this.addCommand(`^PQ${list(count, pauseAndCut, ...(onlyCuts ? [0, "Y"] : []))}`);
  }
  /** Has the printer read texts as UTF-8. Otherwise they have the letters of English alone. */
  unicode(): this {
    return this.addCommand("^CI28");
  }

  // Commands for the content of the label.

  fieldOrigin(x: number, y: number, justify?: FieldOriginJustify): this {
    return this.addCommand(`^FO${list(x, y, justify)}`);
  }
  fieldSeparator(): this {
    return this.addCommand("^FS");
  }
  font(name: string, orientation: FontOrientation, height: number, width: number): this {
    return this.addCommand(`^A${name}${list(orientation, height, width)}`);
  }
  fieldBlock(
    width: number,
    maxLines: number,
    lineSpacing?: number,
    justification?: FieldBlockJustification,
    hangingIndent?: number,
  ): this {
    return this.addCommand(`^FB${list(width, maxLines, lineSpacing, justification, hangingIndent)}`);
  }
  textBlock(width: number, height: number): this {
    return this.addCommand(`^TB${list(Orientation.Normal, width, height)}`);
  }
  text(text: string): this {
    return this.addCommand(`^FD${text}`);
  }
  textAt(text: string, x: number, y: number): this {
    return this.fieldOrigin(x, y).text(text).fieldSeparator();
  }
  drawBox(x: number, y: number, width: number, height: number): this {
    return this.#draw(x, y, `^GB${list(width, height, LINE_THICKNESS)}`);
  }
  drawHLine(x: number, y: number, length: number): this {
    return this.drawBox(x, y, length, LINE_THICKNESS);
  }
  drawVLine(x: number, y: number, length: number): this {
    return this.drawBox(x, y, LINE_THICKNESS, length);
  }
  drawLine(x1: number, y1: number, x2: number, y2: number): this {
    const falls = x1 < x2 === y1 < y2;
    const size = list(Math.abs(x2 - x1), Math.abs(y2 - y1), LINE_THICKNESS);
    return this.#draw(Math.min(x1, x2), Math.min(y1, y2), `^GD${list(size, "B", falls ? "L" : "R")}`);
  }
  #draw(x: number, y: number, shape: string): this {
    return this.fieldOrigin(x, y).addCommand(shape).fieldSeparator();
  }

  /**
   * Brings a PNG into the printer's memory, where it takes the place of the one that had its name. That has eight letters and
   * digits at most. `crc` is that of the text.
   */
  sendImage(base64Png: string, crc: number, name = "LABEL"): this {
    this.#image = `${FileLocation.Default}:${name}`;
    const bytes = Math.floor((base64Png.replace(/=+$/, "").length * 3) / 4);
    const check = crc.toString(16).toUpperCase().padStart(4, "0");
    // Between the two commas stand the bytes of a row, which a PNG tells itself.
    return this.addCommand(
      `~DY${list(this.#image, FileDataFormat.PNG, FileType.PNG, bytes, "", `:B64:${base64Png}:${check}`)}`,
    );
  }
  /** Puts the picture that was sent where the field begins. */
  insertImage(): this {
    return this.addCommand(`^IM${this.#image}.PNG`);
  }

  // Commands for the settings of the printer itself.

  /** Whether it measures length, threshold and gain of its stock anew while it prints. */
  dynamicMediaCalibration(length: boolean, threshold: boolean, gain: boolean): this {
    return this.addCommand(`^XS${list(letterOf(length), letterOf(threshold), letterOf(gain))}`);
  }
  disableMediaCalibration(): this {
    return this.dynamicMediaCalibration(false, false, false);
  }
  adjustTearOffPosition(dots: number): this {
    return this.addCommand(`~TA${digits(dots, 3)}`);
  }
  hostQuery(type: ZebraHostQueryType): this {
    return this.addCommand(`~HQ${type}`);
  }
  unpause(): this {
    return this.addCommand("~PS");
  }
  calibrate(): this {
    return this.addCommand("~JC");
  }
  manageConfig(action: ConfigAction): this {
    return this.addCommand(`^JU${action}`);
  }
  configurationUpdate(action: ConfigAction): this {
    return this.manageConfig(action);
  }
  setMediaSensor(
    web: number,
    media: number,
    ribbon: number,
    labelLength: number,
    mediaLed: number,
    ribbonLed: number,
    markSensing: number,
    markMedia: number,
    markLed: number,
  ): this {
    const values = [web, media, ribbon, labelLength, mediaLed, ribbonLed, markSensing, markMedia, markLed];
    return this.addCommand(`^SS${list(...values.map((value, at) => digits(value, at === 3 ? 4 : 3)))}`);
  }
}
