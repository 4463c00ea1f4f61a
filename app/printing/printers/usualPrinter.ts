import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";

const choicePathOf = (labelSize: string) => ["printers", "chosen", labelSize];

/** Labels of this size come out at this printer from now on, until another one becomes the default. */
export const rememberChoice = (labelSize: string, serial: string) =>
  updatePreferenceIn(choicePathOf(labelSize), [serial]);

export const forgetChoice = (labelSize: string) => updatePreferenceIn(choicePathOf(labelSize), []);

/**
 * The default one of the printers of a label size. A device's own one goes before one that all devices share. Another
 * device may have left none: then the only printer gets the labels, and of several people choose.
 */
export const findDefault = (printers: readonly PrinterDevice[]): PrinterDevice | undefined => {
  const defaults = printers.filter(({ isDefault }) => isDefault);
  return (
    defaults.find(({ configuration }) => !configuration?.isShared) ??
    defaults[0] ??
    (printers.length === 1 ? printers[0] : undefined)
  );
};
