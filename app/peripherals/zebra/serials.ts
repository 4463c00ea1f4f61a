const initialSerialPrefixes: readonly string[] = [
  "36J",
  "50J",
  "50N",
  "D0J",
  "D2J",
  "D8J",
  "D8N",
  "DAJ",
  "DFJ",
  "DFN",
  "GJV",
  "GVM",
  "HDW",
  "T1N",
];

const getZebraPrinterSerialRegex = (prefixes: readonly string[]): RegExp =>
  new RegExp(`(?:${prefixes.join("|")})[0-9]{6,9}`);

const patternsOf = (prefixes: readonly string[]) => {
  const serial = getZebraPrinterSerialRegex(prefixes);
  return { ZEBRA_PRINTER_SERIAL_REGEX: serial, ZEBRA_PRINTER_NAME_REGEX: new RegExp(`^${serial.source}`) };
};

let patterns = patternsOf(initialSerialPrefixes);

/** The texts by which a Zebra printer is known. */
export const ZebraPrinterConstant = {
  /** Finds a serial number anywhere in a text. */
  get ZEBRA_PRINTER_SERIAL_REGEX(): RegExp {
    return patterns.ZEBRA_PRINTER_SERIAL_REGEX;
  },
  /** For a text that begins with a serial number. */
  get ZEBRA_PRINTER_NAME_REGEX(): RegExp {
    return patterns.ZEBRA_PRINTER_NAME_REGEX;
  },
  updatePrinterPrefixes(prefixes: readonly string[]): void {
    patterns = patternsOf(prefixes);
  },
};

/** The number that stands somewhere in what a printer says. */
export const findSerial = (text: string): string | undefined =>
  ZebraPrinterConstant.ZEBRA_PRINTER_SERIAL_REGEX.exec(text)?.[0];

export const isZebraSerial = (name: string): boolean =>
  ZebraPrinterConstant.ZEBRA_PRINTER_NAME_REGEX.test(name);

/** The serial number alone, where somebody has put a word behind it. Any other text stays whole. */
export const withoutWord = (name: string): string =>
  new RegExp(`${ZebraPrinterConstant.ZEBRA_PRINTER_NAME_REGEX.source}(?![0-9A-Za-z])`).exec(name)?.[0] ??
  name;

/** Devices tell over Bluetooth only their name, which for printers is the serial number. */
export const describeByName = (told?: string | null) => {
  const name = told && withoutWord(told);
  return { name, serial: name };
};
