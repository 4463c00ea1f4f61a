import type { ShowPortalAsync } from "../../components/portal/host";
import { getState } from "../../core/store/bridge";
import { t } from "../../core/translator";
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

/** Labels that every location has are as large as the paper, which somebody has to choose once. */
export async function explainNoPaperSize(show: ShowPortalAsync): Promise<void> {
  const { AlertModal } = await import("../../components/AlertModal");
  await show(AlertModal, {
    title: t("No utility label size selected"),
    text: t("No label size is currently selected for utility labels. Please select one to continue."),
    dismissText: t("Ok"),
  });
}
