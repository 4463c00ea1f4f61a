import type { Ref } from "react";

/** The kinds of codes that a camera can read, by their stored names. */
export const BarcodeFormat = {
  UPCE: "UPC_E",
  EAN8: "EAN_8",
  EAN13: "EAN_13",
  Code39: "CODE_39",
  Code93: "CODE_93",
  Code128: "CODE_128",
  ITF14: "ITF",
  QRCode: "QR_CODE",
  DataMatrix: "DATA_MATRIX",
  Aztec: "AZTEC",
  PDF417: "PDF_417",
} as const;
export type BarcodeFormat = (typeof BarcodeFormat)[keyof typeof BarcodeFormat];

export interface ReadCode {
  readonly data: string;
  readonly type: BarcodeFormat;
}

/** "denied" can be asked again, "blocked" only be changed in the system's settings. */
export type CameraPermission = "granted" | "denied" | "blocked" | "unavailable";

export interface CameraAccess {
  check(): Promise<CameraPermission>;
  /** Asks the person where the system still allows it. */
  request(): Promise<CameraPermission>;
  /** Some browsers write no films that every device can play. */
  canFilm(): boolean;
}

/** A picture to write: as large as fits into the size, never stretched. The name goes without folder and ending. */
export interface OutputImage {
  readonly width: number;
  readonly height: number;
  readonly filename: string;
}

export interface CameraHandle {
  /** One file for each output. Their paths are those of the files facility and end in ".jpg". */
  takePicture(outputs: readonly OutputImage[]): Promise<readonly string[]>;
  /** Films from now on, without sound. Only where the preview is `forFilms`. */
  startFilm(): Promise<void>;
  /** Gives the film's path, which ends in "mp4" or "mov". */
  stopFilm(): Promise<string>;
}

export interface CameraPreviewProps {
  readonly ref?: Ref<CameraHandle>;
  readonly facing: "front" | "back";
  readonly forFilms?: boolean;
  /** Without formats, or with an empty list, the camera looks for no codes. */
  readonly formats?: readonly BarcodeFormat[];
  readonly onCode?: (code: ReadCode) => void;
  readonly onReady?: () => void;
  /** The camera is there but gives no picture: another program holds it, or it was taken away. */
  readonly onError?: (error: unknown) => void;
  /** Called when the camera works, but codes can't be read. */
  readonly onReaderError?: (error: unknown) => void;
}

/** The folder of new pictures, until they are kept or removed. */
export const CAPTURED_PATH = "captured";
