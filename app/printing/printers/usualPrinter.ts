import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { isOff } from "../../peripherals/printers/PrinterStatus";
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

/** Whether labels that ask for this stock may come out there. A printer may have any if nobody has said which. */
export const hasStock = ({ configuration }: Pick<PrinterDevice, "configuration">, stock?: string | null) =>
  !stock || !configuration?.mediaProfile || configuration.mediaProfile === stock;

/** Whether such labels can come out there without a new roll. */
export const hasPaper = (
  printer: Pick<PrinterDevice, "labelSize" | "configuration">,
  labelSize: string,
  stock?: string | null,
) => printer.labelSize === labelSize && hasStock(printer, stock);

/**
 * The default one of the printers of a label size; a device's own one goes before one that all devices share. Another
 * device may have left none: then a single printer gets the labels, and of several people choose, unless all are off.
 */
const findDefault = (printers: readonly PrinterDevice[]): PrinterDevice | undefined => {
  const marked = printers.filter(({ isDefault }) => isDefault);
  const own = marked.find(({ configuration }) => !configuration?.isShared);
  const isChoice = printers.length > 1 && !printers.every(isOff);
  return own ?? marked[0] ?? (isChoice ? undefined : printers[0]);
};

/** The one of the printers of a label size that people have chosen last, and the default one. */
const findUsual = (
  printers: readonly PrinterDevice[],
  labelSize: string,
  preferences: Preferences,
): readonly PrinterDevice[] => {
  const chosen = (preferences.printers.chosen[labelSize] ?? []).flatMap(
    (serial) => printers.find((printer) => printer.serial === serial) ?? [],
  );
  return [chosen[0], findDefault(printers)].filter((printer) => printer !== undefined);
};

/**
 * Who is wanted for labels, of the printers of their size. The first that answers gets them: the one that people have chosen,
 * the default one, or whoever stands in for these until then. Those with another stock than the labels ask for come after the
 * stock's own.
 */
export const findWanted = (
  printers: readonly PrinterDevice[],
  labelSize: string,
  preferences: Preferences,
  stock?: string | null,
): readonly PrinterDevice[] => {
  const fitting = printers.filter((printer) => hasStock(printer, stock));
  const usual = findUsual(fitting.length > 0 ? fitting : printers, labelSize, preferences);
  if (usual.length === 0) return [];
  const standIns = usual
    .flatMap((printer) => printer.standIns ?? [])
    .flatMap((id) => fitting.find((printer) => printer.id === id) ?? []);
  return [...new Set([...usual, ...standIns, ...findUsual(printers, labelSize, preferences)])];
};

/** The printer that gets the labels, as far as it is known who answers. */
export const choosePrinter = (
  printers: readonly PrinterDevice[],
  labelSize: string,
  preferences: Preferences,
  stock?: string | null,
): PrinterDevice | undefined => {
  const wanted = findWanted(printers, labelSize, preferences, stock);
  return wanted.find((printer) => !isOff(printer)) ?? wanted[0];
};

/** Remembers whom people have said for such labels: where somebody is wanted who doesn't answer, only until they do again. */
export const rememberAnswer = (
  labelSize: string,
  { id, serial }: PrinterDevice,
  printers: readonly PrinterDevice[],
  preferences: Preferences,
) => {
  const [usual] = findUsual(printers, labelSize, preferences);
  return usual && isOff(usual)
    ? updateDevice(usual.id, { standIns: [id, ...(usual.standIns ?? [])] })
    : rememberChoice(labelSize, serial ?? "", preferences);
};
