// Values for the commands of labels. The letters are those of the printer's language.

export const MediaType = {
  AutoDetect: "A",
  Continuous: "N",
  MarkSensing: "M",
  VariableLengthContinuous: "V",
  WebSensing: "W",
} as const;
export type MediaType = (typeof MediaType)[keyof typeof MediaType];

/** What happens to a label that has been printed. */
export const PostPrintAction = {
  Apply: "A",
  Cut: "C",
  DelayedCutter: "D",
  PeelOff: "P",
  Rewind: "R",
  RFID: "F",
  TearOff: "T",
  Kiosk: "K",
} as const;
export type PostPrintAction = (typeof PostPrintAction)[keyof typeof PostPrintAction];

export const Orientation = { Normal: "N", Inverted: "I" } as const;

export const FontOrientation = { Normal: "N", Inverted: "I", RotatedRight: "R", RotatedLeft: "B" } as const;
export type FontOrientation = (typeof FontOrientation)[keyof typeof FontOrientation];

export const FieldOriginJustify = { Left: "0", Right: "1", Auto: "2" } as const;
export type FieldOriginJustify = (typeof FieldOriginJustify)[keyof typeof FieldOriginJustify];

export const FieldBlockJustification = { Center: "C", Justified: "J", Left: "L", Right: "R" } as const;
export type FieldBlockJustification = (typeof FieldBlockJustification)[keyof typeof FieldBlockJustification];

export const ConfigAction = {
  ReloadFactorySettings: "F",
  ReloadFactoryNetworkSettings: "N",
  RecallSettings: "R",
  SaveCurrentSettings: "S",
} as const;
export type ConfigAction = (typeof ConfigAction)[keyof typeof ConfigAction];

export const FileDataFormat = {
  UncompressedText: "A",
  UncompressedFont: "B",
  Compressed: "C",
  PNG: "P",
} as const;

export const FileType = {
  Bitmap: "B",
  BitmapRaw: "G",
  Font: "T",
  Paintbrush: "X",
  PNG: "P",
  TrueTypeExtension: "E",
  Webpage: "F",
} as const;

export const FileLocation = { Default: "R", E: "E", B: "B", A: "A" } as const;

/** Values of the setting "ezpl.head_close_action". */
export const HeadCloseAction = {
  Feed: "feed",
  Calibrate: "calibrate",
  Length: "length",
  NoMotion: "no motion",
  ShortCal: "short cal",
} as const;

/** The questions that a printer answers about itself. */
export const ZebraHostQueryTypes = {
  status: "ES",
  hardwareAddress: "HA",
  printheadTestResult: "JT",
  maintenanceAlertSetting: "MA",
  maintenanceInformation: "MI",
  odometer: "OD",
  printheadLifeHistory: "PH",
  plugAndPlayString: "PP",
  serialNumber: "SN",
  usbIdAndBDCVersion: "UI",
} as const;
export type ZebraHostQueryType = (typeof ZebraHostQueryTypes)[keyof typeof ZebraHostQueryTypes];
