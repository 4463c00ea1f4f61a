import type { Command } from "./commands";

/** What a command sets for its label and for all that follow, until another one changes it or the printer is switched off. */
export interface LabelSettings {
  /** Dots, as all lengths. */
  readonly printWidth: number;
  readonly length: number;
  readonly home: { readonly x: number; readonly y: number };
  /** To the left. */
  readonly shift: number;
  /** Down from the edge of the paper, whichever way round the label lies on it. */
  readonly top: number;
  readonly isInverted: boolean;
  readonly isUnicode: boolean;
  /** Labels follow each other by their length alone. */
  readonly ignoresGaps: boolean;
  readonly cuts: boolean;
}

/** The rest a printer remembers under its names. */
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

/** Commands that are no settings change nothing. */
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

/** The commands of settings that have a name, too. */
export const COMMANDS_OF_NAMES: Readonly<Record<string, string>> = {
  "ezpl.print_width": "PW",
  "zpl.label_length": "LL",
  "media.printmode": "MM",
};
