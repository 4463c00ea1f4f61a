import { DEFAULT_PRINT_DPI } from "../core/equipment";
import type { PrinterDevice } from "../peripherals/deviceManager/devices";
import { labelSizeOf, parseLabelSize } from "../peripherals/printers/labelSize";
import { PrinterStatus } from "../peripherals/printers/PrinterStatus";
import { doCommand } from "../peripherals/zebra/SGD";
import { ConfigAction } from "../peripherals/zebra/values";
import { ZPLBuilder } from "../peripherals/zebra/ZPLBuilder";

/** Whether the printer is of a model whose sensor can lose its values, and then sees no labels. */
export const hasForgetfulSensor = ({ model }: Pick<PrinterDevice, "model">): boolean => model === "ZT111";

const WITHOUT_LABELS: readonly PrinterStatus[] = [PrinterStatus.PAPER_OUT, PrinterStatus.RIBBON_OUT];

/** Whether to offer a recovery: the printer sees no labels, and its sensor may have forgotten them. */
export const shouldShowPrinterCalibrationRecovery = (
  printerStatus: PrinterStatus,
  model?: string | null,
): boolean => WITHOUT_LABELS.includes(printerStatus) && hasForgetfulSensor({ model });

type Recoverable = Pick<PrinterDevice, "dpi" | "labelSize" | "configuration">;

/**
 * The command that resets a printer's sensors to the values of a new printer, and restarts it. Undefined for continuous
 * stock, whose labels have no length.
 */
export const getRecoveryCommand = (printer: Recoverable): string | undefined => {
  const height = parseLabelSize(labelSizeOf(printer))?.height;
  if (height === undefined) return undefined;
  const length = Math.floor(height * (printer.dpi ?? DEFAULT_PRINT_DPI));
  return new ZPLBuilder()
    .formatStart()
    .setMediaSensor(117, 254, 2, length, 152, 128, 50, 50, 128)
    .manageConfig(ConfigAction.SaveCurrentSettings)
    .formatEnd()
    .addCommand(doCommand("device.reset"))
    .build();
};
