import type { ShowPortalAsync } from "../../components/portal/host";
import { getState } from "../../core/store/bridge";
import { parseLabelSize } from "../../peripherals/printers/labelSize";
import { selectUtilityLabelSize } from "../../peripherals/state/printers";
import type { Label } from "../printing/PrintRequest";
import { takesSizeOfPaper } from "./fitToPaper";

/** Gives false when a label is as large as the paper and nobody has chosen one. People are told. */
export async function ensurePaperSize(labels: readonly Label[], show: ShowPortalAsync): Promise<boolean> {
  if (!labels.some(takesSizeOfPaper)) return true;
  if (parseLabelSize(await getState(selectUtilityLabelSize))) return true;
  await explainNoPaperSize(show);
  return false;
}

export async function explainNoPaperSize(show: ShowPortalAsync): Promise<void> {
  const { NoUtilityLabelSize } = await import("./NoUtilityLabelSize");
  await show(NoUtilityLabelSize);
}
