import type { Command } from "./commands";

/**
 * Settings that hold for the label that has them and all that follow, until another command changes them or the printer
 * is switched off.
 */
export interface LabelSettings {
  /** In dots, as all lengths here. */
  readonly printWidth: number;
  readonly length: number;
  readonly home: { readonly x: number; readonly y: number };
  /** How far the label moves to the left. */
  readonly shift: number;
  /** How far the label moves down from the edge of the paper, whichever way round it lies. */
  readonly top: number;
  readonly isInverted: boolean;
  readonly isUnicode: boolean;
  /** Labels follow each other by their length alone, without looking for gaps. */
  readonly ignoresGaps: boolean;
  readonly cuts: boolean;
}

/** Settings at switching on, as far as the printer doesn't remember them by their names. */
export const FORGOTTEN_SETTINGS: LabelSettings = {
  printWidth: 0,
  length: 0,
  home: { x: 0, y: 0 },
  shift: 0,
  top: 0,
  isInverted: false,
  isUnicode: false,
  ignoresGaps: false,
  cuts: false,
};

const UNICODE = 28;

/** Gives the same settings for a command that sets nothing. */
export function changeSettings(
  settings: LabelSettings,
  { code, parameters }: Pick<Command, "code" | "parameters">,
): LabelSettings {
  const [first = 0, second = 0] = parameters.split(",").map(Number);
  switch (code) {
    case "PW":
      return { ...settings, printWidth: first };
    case "LL":
      return { ...settings, length: first };
    case "LH":
      return { ...settings, home: { x: first, y: second } };
    case "LS":
      return { ...settings, shift: first };
    case "LT":
      return { ...settings, top: first };
    case "PO":
      return { ...settings, isInverted: parameters === "I" };
    case "CI":
      return { ...settings, isUnicode: first === UNICODE };
    case "MN":
      return { ...settings, ignoresGaps: parameters === "N" };
    case "MM":
      return { ...settings, cuts: parameters.startsWith("C") };
    default:
      return settings;
  }
}

/** These settings can also be set by a name, which the printer remembers. Each has the command that does the same. */
export const COMMANDS_OF_NAMES: Readonly<Record<string, string>> = {
  "ezpl.print_width": "PW",
  "zpl.label_length": "LL",
  "media.printmode": "MM",
};
