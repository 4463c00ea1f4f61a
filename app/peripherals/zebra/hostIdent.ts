import { hex2Str, hexArrayToString } from "../hexText";
import { HOST_INFO_LENGTH } from "./constants";
import { ETX, STX, withoutFraming, withoutNul } from "./framing";

// Reads a printer's model and version: its answer to `HOST_IDENT_COMMAND`.

export interface HostIdent {
  readonly model: string;
  readonly firmware: string;
  /** Dots in a millimetre. */
  readonly dpm: string;
  readonly memory: string;
}

/** Gives nothing while the answer is not complete, or when it says nothing. */
export const parseHostIdent = (pieces: readonly string[]): HostIdent | undefined => {
  // With an odd number of digits, half of the last byte is missing.
  if (pieces.join("").length % 2 === 1) return undefined;
  const text = hexArrayToString(pieces);
  const [start, end] = [text.lastIndexOf(STX), text.lastIndexOf(ETX)];
  if (start < 0 || end <= start + 1) return undefined;
  const [model = "", firmware = "", dpm = "", memory = ""] = text.slice(start + 1, end).split(",");
  return { model, firmware, dpm, memory };
};

export const isValidFirmware = (text?: string | null): boolean => /^V.{8}/s.test(text ?? "");

/** Models differ in the length of their names and of their dots in a millimetre, so only the frame has to be complete. */
export const isValidHostInfo = (hex?: string): boolean => {
  const text = withoutNul(hex2Str(hex));
  const [beginning, ...others] = text.split(STX);
  const isFrame = beginning === "" && others.length === 1 && text.indexOf(`${ETX}\r\n`) === text.length - 3;
  return isFrame && text.length >= HOST_INFO_LENGTH && text.split(",").length >= 4;
};

export const parsePrinterInfo = (pieces: readonly string[]) => {
  const [model, firmware] = withoutFraming(hexArrayToString(pieces)).split(",");
  return { model, firmware };
};
