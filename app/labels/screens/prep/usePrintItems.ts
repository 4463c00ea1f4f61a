import { useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import { logLabels } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { selectLabelsToCount } from "../../../printing/state/printJobs";
import { openAtPrintTime } from "../../atPrintTime/openAtPrintTime";
import { useLabelPrinting } from "../../printing/LabelPrintingProvider";
import { needsInput } from "../../printing/PrintRequest";
import type { PrepListItem } from "./usePrepList";

const SOURCE = "LABEL_PREP";

/**
 * Prints a label for every unit that is to be prepped. Once a printer has the labels, these units count as on hand, so that
 * nobody preps and prints them again.
 */
export const usePrintItems = (items: readonly PrepListItem[]) => {
  const { fetchLabelDetails, authenticateLabelAction, printLabels } = useLabelPrinting();
  const { showPortalAsync } = usePromisePortal();
  const coming = useSelector(selectLabelsToCount);

  const { save, isSaving } = useSave(
    async (_commit, formulaIds: readonly string[]) => {
      const wanted = items.filter(
        ({ formulaId, status }) => status === "PRINT" && formulaIds.includes(formulaId),
      );
      const jobs = await Promise.all(
        wanted.map(async ({ needed, label: { template, name, ...label } }) => {
          if (!template) throw new Error("The label has no template");
          return {
            copies: Math.ceil(needed ?? 0),
            label: await fetchLabelDetails({ ...label, name: name ?? "", template }),
          };
        }),
      );
      const plain = jobs.filter(({ label }) => !needsInput(label));
      // One print has the same number of copies of each label, so there is one for each number.
      for (const count of new Set(plain.map(({ copies }) => copies))) {
        const labels = plain.filter(({ copies }) => copies === count).map(({ label }) => label);
        // Stops after a refusal: people have been told why, and need not hear it for every other number.
        if (!(await printLabels({ labels, count, source: SOURCE, countsAsOnHand: true }))) return;
      }
      for (const { label, copies } of jobs.filter((job) => needsInput(job.label))) {
        try {
          await authenticateLabelAction(label);
        } catch (error) {
          logLabels("PREP_LABEL_WITHOUT_LOGIN", { reason: String(error) });
          return;
        }
        await openAtPrintTime(showPortalAsync, { label, quantity: copies, countsAsOnHand: true });
      }
    },
    { isTap: true, event: "PREP_LABELS_NOT_PRINTED", text: t("The labels could not be printed.") },
  );
  const isPrinting = ({ label }: PrepListItem) => isSaving || coming.has(label.id);
  return { print: save, isPrinting };
};
