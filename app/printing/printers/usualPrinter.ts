import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { isSilent } from "../../peripherals/printers/PrinterStatus";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import type { Preferences } from "../../state/settings/preferences";

const choicePathOf = (labelSize: string) => ["printers", "chosen", labelSize];

/**
 * Labels of this size come out at this printer from now on, until another one becomes the default. Earlier choices go on
 * for stocks that it hasn't.
 */
export const rememberChoice = (labelSize: string, serial: string, { printers }: Preferences) => {
  const earlier = printers.chosen[labelSize] ?? [];
  return updatePreferenceIn(choicePathOf(labelSize), [
    serial,
    ...earlier.filter((other) => other !== serial),
  ]);
};

export const forgetChoice = (labelSize: string) => updatePreferenceIn(choicePathOf(labelSize), []);

/** The printer that people have marked. A device's own one goes before one that all devices share. */
const findMarked = <Printer extends Pick<PrinterDevice, "isDefault" | "configuration">>(
  printers: readonly Printer[],
): Printer | undefined => {
  const marked = printers.filter(({ isDefault }) => isDefault);
  return marked.find(({ configuration }) => !configuration?.isShared) ?? marked[0];
};

/** Remembers who prints the labels of this size. Where their default printer doesn't answer, only until it does again. */
export const rememberAnswer = (
  labelSize: string,
  { id, serial }: Pick<PrinterDevice, "id" | "serial">,
  printers: readonly Pick<
    PrinterDevice,
    "id" | "isDefault" | "configuration" | "printerStatus" | "standIns"
  >[],
  preferences: Preferences,
) => {
  const usual = findMarked(printers);
  if (usual && isSilent(usual)) return updateDevice(usual.id, { standIns: [id, ...(usual.standIns ?? [])] });
  return rememberChoice(labelSize, serial ?? "", preferences);
};

/** The one of the printers of a label size that people have chosen while their default one doesn't answer. */
const findStandIn = (printers: readonly PrinterDevice[]): PrinterDevice | undefined => {
  const { standIns = [] } = findMarked(printers) ?? {};
  return standIns.flatMap((id) => printers.find((printer) => printer.id === id) ?? [])[0];
};

/** Whether labels that ask for this stock may come out there. A printer may have any if nobody has said which. */
export const hasStock = ({ configuration }: Pick<PrinterDevice, "configuration">, stock?: string | null) =>
  !stock || !configuration?.mediaProfile || configuration.mediaProfile === stock;

/**
 * The default one of the printers of a label size. Another device may have left none: then the only one that is on gets the
 * labels, and of several people choose.
 */
export const findDefault = (printers: readonly PrinterDevice[]): PrinterDevice | undefined => {
  const [connected, ...others] = printers.filter((printer) => printer.connected.length > 0);
  return findMarked(printers) ?? (others.length > 0 ? undefined : (connected ?? printers[0]));
};

/** The one of the printers of a label size that people have chosen last. */
const findChosen = (
  printers: readonly PrinterDevice[],
  labelSize: string,
  preferences: Preferences,
): PrinterDevice | undefined => {
  const serials = preferences.printers.chosen[labelSize] ?? [];
  return serials.flatMap((serial) => printers.find((printer) => printer.serial === serial) ?? [])[0];
};

/** The one of the printers of a label size that somebody has chosen, and the default one. The first gets the labels. */
export const findUsual = (
  printers: readonly PrinterDevice[],
  labelSize: string,
  preferences: Preferences,
): readonly PrinterDevice[] =>
  [findChosen(printers, labelSize, preferences), findDefault(printers)].filter(
    (printer) => printer !== undefined,
  );

/**
 * Of the printers of a label size the one that somebody has chosen, or else the default one. Those with another stock than
 * the labels ask for count only if there is no other. If one is switched off, the other gets the labels, and if none of them
 * answers, whoever stands in for the default one. People are shown any other trouble.
 */
export const choosePrinter = (
  printers: readonly PrinterDevice[],
  labelSize: string,
  preferences: Preferences,
  stock?: string | null,
): PrinterDevice | undefined => {
  const fitting = printers.filter((printer) => hasStock(printer, stock));
  const usual = findUsual(fitting.length > 0 ? fitting : printers, labelSize, preferences);
  if (usual.length === 0) return undefined;
  const candidates = [...usual, ...findUsual(printers, labelSize, preferences)];
  const printer = candidates.find(({ connected }) => connected.length > 0) ?? candidates[0];
  return (printer && isSilent(printer) && findStandIn(fitting)) || printer;
};

/**
 * Where a label may go whose own printer doesn't answer, in this order: where people want it, or the default printer. Others
 * get none, since its own may be back any moment.
 */
export const findSubstitutes = (
  printers: readonly PrinterDevice[],
  labelSize: string,
  preferences: Preferences,
  stock?: string | null,
): readonly PrinterDevice[] => {
  const fitting = printers.filter((printer) => hasStock(printer, stock));
  return [findChosen(fitting, labelSize, preferences), findStandIn(fitting), findMarked(fitting)].filter(
    (printer) => printer !== undefined,
  );
};
