import { getState } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { parseLabelSize } from "../../peripherals/printers/labelSize";
import { selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { selectCloudPrinters, selectUtilityLabelSize } from "../../peripherals/state/printers";
import { getPlace } from "../../printing/queue/getPrintObject";
import type { PrintPlace } from "../../rendering/document/template";
import { ensureFonts } from "../../rendering/pipeline/labelFonts";
import { selectDevicePreferences } from "../../state/settings/selectors";
import type { Label } from "../printing/PrintRequest";
import { readProducts } from "./products/readProducts";
import type { Opening } from "./state/initialize";
import type { FlowLabel } from "./state/inputs";

/** Everything that the flow needs before it opens. */
export interface FlowStart {
  readonly opening: Opening;
  /** Where the labels are printed, and by whom. */
  readonly place: PrintPlace;
  /** Above this number of copies people are asked whether they mean it. */
  readonly usualQuantity?: number;
}

/** The number of copies that the company calls usual. It is stored as a number or as a text. */
async function readUsualQuantity(): Promise<number | undefined> {
  const [company] = await dbManager.connections.read.getRepository("CompanyGlobalSettings").find({
    select: ["labelsPrintConfirmation", "labelsPrintConfirmationQuantity"],
  });
  const isOn = Number(company?.labelsPrintConfirmation ?? 0) > 0;
  return (isOn && Number(company?.labelsPrintConfirmationQuantity)) || undefined;
}

/** Reads everything that the flow needs before it opens, so that nothing in it changes by itself. */
export async function prepareFlow(
  labels: readonly Label[],
  { autoPrint, quantity }: Pick<Opening, "autoPrint" | "quantity">,
): Promise<FlowStart> {
  const productIds = [...new Set(labels.flatMap(({ product }) => product?.id ?? []))];
  const [state, products, { location }, usualQuantity] = await Promise.all([
    getState(),
    readProducts(productIds),
    getPlace(),
    readUsualQuantity(),
    // Which language a date is in depends on their letters.
    ensureFonts(),
  ]);
  return {
    opening: {
      autoPrint,
      quantity,
      labels: labels as readonly FlowLabel[],
      products,
      printers: selectZebraPrinters(state),
      cloudPrinters: selectCloudPrinters(state),
      preferences: selectDevicePreferences(state),
      paper: parseLabelSize(selectUtilityLabelSize(state)),
    },
    place: location,
    usualQuantity,
  };
}
