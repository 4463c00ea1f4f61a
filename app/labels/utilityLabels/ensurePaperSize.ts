import type { ShowPortalAsync } from "../../components/portal/host";
import { getState } from "../../core/store/bridge";
import { t } from "../../core/translator";
import { parseLabelSize } from "../../peripherals/printers/labelSize";
import { selectUtilityLabelSize } from "../../peripherals/state/printers";
import type { Label } from "../printing/PrintRequest";
import { takesSizeOfPaper } from "./fitToPaper";

/** Makes sure that the paper's size is chosen if a label needs it. Gives false if not, after telling people. */
export async function ensurePaperSize(labels: readonly Label[], show: ShowPortalAsync): Promise<boolean> {
  if (!labels.some(takesSizeOfPaper)) return true;
  if (parseLabelSize(await getState(selectUtilityLabelSize))) return true;
  await explainNoPaperSize(show);
  return false;
}

/** Says that somebody has to choose a paper size once. The labels that every location has take it. */
export async function explainNoPaperSize(show: ShowPortalAsync): Promise<void> {
  const { AlertModal } = await import("../../components/AlertModal");
  const place = t("You find “%{setting}” above the labels in “%{category}”.", {
    setting: t("Utility label size"),
    category: t("Utility Labels"),
  });
  await show(AlertModal, {
    title: t("No utility label size selected"),
    text: `${t("No label size is currently selected for utility labels. Please select one to continue.")} ${place}`,
    dismissText: t("Ok"),
  });
}
