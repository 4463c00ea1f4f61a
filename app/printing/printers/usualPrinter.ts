import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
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

/**
 * The default one of the printers of a label size. A device's own one goes before one that all devices share. Another
 * device may have left none: then the only one that is on gets the labels, and of several people choose.
 */
export const findDefault = (printers: readonly PrinterDevice[]): PrinterDevice | undefined => {
  const defaults = printers.filter(({ isDefault }) => isDefault);
  const [connected, ...others] = printers.filter((printer) => printer.connected.length > 0);
  return (
    defaults.find(({ configuration }) => !configuration?.isShared) ??
    defaults[0] ??
    (others.length > 0 ? undefined : (connected ?? printers[0]))
  );
};

/** The one of the printers of a label size that people have chosen last. */
export const findChosen = (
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
 * the labels ask for count only if there is no other. If one is switched off, the other gets the labels. People are shown
 * any other trouble.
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
  return candidates.find(({ connected }) => connected.length > 0) ?? candidates[0];
};
