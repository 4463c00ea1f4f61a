/** A command and its parameters, such as `PW` with "400", or a whole line of settings. */
export interface Command {
  readonly code: string;
  readonly parameters: string;
}

/** The code that stands for a line of settings. */
export const SETTINGS = "settings";

const DOTS = String.raw`\d{1,5}`;
const NUMBER = String.raw`-?\d{1,5}`;
const YES_OR_NO = "[YN]";
/** The name of a picture in the printer's memory. */
const PICTURE = String.raw`[REBA]:\w{1,8}`;
/** Takes any parameters, for settings of the network: these have many fields that may be empty. */
const ANY = "[^]*";

/** The form of each command's parameters. Anything else is a mistake of the sender. */
const LABEL_COMMANDS: Readonly<Record<string, string>> = {
  XA: "",
  XZ: "",
  PW: NUMBER,
  LL: NUMBER,
  LH: `${NUMBER},${NUMBER}`,
  LS: NUMBER,
  LT: NUMBER,
  CI: NUMBER,
  MN: "[ANMVWY]",
  MM: `[ACDPFRTK](,${YES_OR_NO})?`,
  PO: "[NI]",
  PR: NUMBER,
  PQ: String.raw`\d{1,8}(,\d{1,8}(,\d{1,8}(,${YES_OR_NO})?)?)?`,
  XS: `${YES_OR_NO},${YES_OR_NO},${YES_OR_NO}`,
  JU: "[FNRS]",
  SS: String.raw`\d{3},\d{3},\d{3},\d{4}(,\d{3}){5}`,
  FO: `${DOTS},${DOTS}(,[012])?`,
  FS: "",
  FD: "[^]+",
  A: `[A-Z0-9][NRIB],${DOTS},${DOTS}`,
  FB: String.raw`${DOTS},\d{1,4}(,-?\d{1,4}(,[CJLR]?(,\d{1,4})?)?|,,[CJLR](,\d{1,4})?)?`,
  TB: `[NRIB],${DOTS},${DOTS}`,
  GB: `${DOTS},${DOTS},${DOTS}(,[BW](,[0-8])?)?`,
  GD: `${DOTS},${DOTS},${DOTS},[BW],[LR]`,
  IM: String.raw`${PICTURE}\.PNG`,
  ...Object.fromEntries(
    ["WI", "NC", "NP", "KC", "WA", "WE", "WP", "WR", "WS", "NB", "WL", "WK", "WX"].map((code) => [code, ANY]),
  ),
};

/** Commands that are carried out at once, wherever they stand, and end without a further command. */
const CONTROL_COMMANDS: Readonly<Record<string, string>> = {
  HS: "",
  HI: "",
  HQ: "[A-Z]{2}",
  JA: "",
  JC: "",
  JR: "",
  PP: "",
  PS: "",
  SD: String.raw`\d\d`,
  TA: String.raw`-?\d{3}`,
  DY: String.raw`${PICTURE},P,P,\d+,\d*,:B64:[A-Za-z0-9+/]+=*:[0-9A-Fa-f]{4}`,
};

/** The least and the most that the numbers of each setting can be. */
const RANGES: Readonly<Record<string, readonly [least: number, most: number]>> = {
  PW: [2, 32_000],
  LL: [1, 32_000],
  LH: [0, 32_000],
  LS: [-9999, 9999],
  LT: [-120, 120],
  CI: [0, 36],
  PR: [1, 14],
  SD: [0, 30],
  TA: [-120, 120],
};

const isInRange = ({ code, parameters }: Command): boolean => {
  const range = RANGES[code];
  if (!range) return true;
  const [least, most] = range;
  return parameters.split(",").every((number) => Number(number) >= least && Number(number) <= most);
};

const formsOf = (table: Readonly<Record<string, string>>, end: string) =>
  new Map(Object.entries(table).map(([code, form]) => [code, new RegExp(`^(?:${form})${end}`)]));
const labelForms = formsOf(LABEL_COMMANDS, "$");
const controlForms = formsOf(CONTROL_COMMANDS, "");
const SETTINGS_FORM = /^(?:! U1 (?:getvar "[^"]+"|(?:setvar|do) "[^"]+" "[^"]*")|\{\}\{.*\})\s*$/;

/** Commands have two letters, but for `^A`, which the font's name follows at once: `^A0N,30,30`. */
const codeIn = (text: string): string => (text[1] === "A" ? "A" : text.slice(1, 3));

const upTo = (text: string, end: RegExp): string | undefined => {
  const length = text.slice(1).search(end) + 1;
  return length === 0 ? undefined : text.slice(0, length);
};

/** The first command in the text, or nothing while it is not whole. */
function cut(text: string): string | undefined {
  if (text.startsWith("^"))
    return text.startsWith("^XA") || text.startsWith("^XZ") ? text.slice(0, 3) : upTo(text, /[\^~]/);
  if (text.startsWith("~")) {
    const parameters = controlForms.get(codeIn(text))?.exec(text.slice(3))?.[0];
    // Parameters that don't fit may still become whole, until the next command begins.
    return parameters === undefined ? upTo(text, /[\^~\n]/) : text.slice(0, 3 + parameters.length);
  }
  return upTo(text, /^[!{]/.test(text) ? /\n/ : /[\^~\n]/);
}

function understand(text: string): Command | undefined {
  if (SETTINGS_FORM.test(text)) return { code: SETTINGS, parameters: text };
  const code = codeIn(text);
  const forms = text.startsWith("^") ? labelForms : controlForms;
  const parameters = text.slice(1 + code.length).replace(/[\r\n]/g, "");
  return /^[\^~]/.test(text) && forms.get(code)?.exec(parameters)?.[0] === parameters
    ? { code, parameters }
    : undefined;
}

/** Something that no printer could carry out. */
export class Mistake extends Error {
  override readonly name: string = "Mistake";
}
/** Something that printers pass over: they print the label as if it had not been said. */
export class Ignored extends Mistake {
  override readonly name = "Ignored";
}

const LONGEST_TOLD = 80;

/**
 * Cuts what a printer is sent into commands. Pieces end anywhere, so the reader keeps a command that isn't whole yet. A
 * real printer leaves out what it does not understand; this one says so.
 */
export class CommandReader {
  #rest = "";

  *read(text: string): Generator<Command | Mistake> {
    this.#rest += text;
    for (;;) {
      this.#rest = this.#rest.trimStart();
      const next = cut(this.#rest);
      if (next === undefined) return;
      this.#rest = this.#rest.slice(next.length);
      const told = next.slice(0, LONGEST_TOLD);
      const command = understand(next);
      if (!command) yield new Mistake(`No printer understands "${told}"`);
      else
        yield isInRange(command) ? command : new Ignored(`Printers ignore "${told}", which is out of range`);
    }
  }
}
