/** Lengths are dots, and text is black unless it says otherwise. */
export interface TextCanvas {
  /** What is drawn from now on is moved, then turned by degrees clockwise. */
  translate(x: number, y: number): void;
  rotate(degrees: number): void;
  /** After `draw`, the place and the direction are again what they were before. */
  keepPlace(draw: () => void): void;
  /** Fails for a picture that cannot be read. Its scripts don't run, and it loads nothing. */
  drawSvg(svg: string): Promise<void>;
  measureText(text: string, font: string, size: number): number;
  /** `x` and `y` are the beginning of the text's baseline. */
  drawText(text: string, x: number, y: number, font: string, size: number, color: string): void;
  /** A data address. */
  toPng(): string;
}

/** Canvases that bring their own way to draw text. */
export interface TextCanvases {
  readonly isAvailable: boolean;
  /** The name is used in place of the font's own. */
  addFont(name: string, bytes: Uint8Array): Promise<void>;
  /** Gives a white canvas. */
  create(width: number, height: number): TextCanvas;
}
