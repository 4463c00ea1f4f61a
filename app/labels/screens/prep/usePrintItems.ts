import { usePromisePortal } from "../../../components";
import { useStable } from "../../../components/useStable";
import { logLabels } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { openAtPrintTime } from "../../atPrintTime/openAtPrintTime";
import { useLabelPrinting } from "../../printing/LabelPrintingProvider";
import { needsInput } from "../../printing/PrintRequest";
import type { PrepListItem } from "./usePrepList";

const SOURCE = "LABEL_PREP";

/**
 * Prints a label for every unit that is to be prepped. These units then count as on hand, so that nobody preps and
 * prints them again.
 */
export const usePrintItems = (
  items: readonly PrepListItem[],
  saveOnHand: (labelId: string, unitsOnHand: number) => Promise<boolean>,
) => {
  const { fetchLabelDetails, authenticateLabelAction, printLabels } = useLabelPrinting();
  const { showPortalAsync } = usePromisePortal();
  // Adds to the latest count, since somebody may have counted during the print.
  const addOnHand = useStable(async ({ formulaId, label, onHand }: PrepListItem, copies: number) => {
    const latest = items.find((item) => item.formulaId === formulaId)?.onHand ?? onHand ?? 0;
    await saveOnHand(label.id, latest + copies);
  });

  const { save, isSaving } = useSave(
    async (_commit, formulaIds: readonly string[]) => {
      const wanted = items.filter(
        ({ formulaId, status }) => status === "PRINT" && formulaIds.includes(formulaId),
      );
      const jobs = await Promise.all(
        wanted.map(async (item) => {
          const { template, name, ...label } = item.label;
          if (!template) throw new Error("The label has no template");
          return {
            item,
            copies: Math.ceil(item.needed ?? 0),
            label: await fetchLabelDetails({ ...label, name: name ?? "", template }),
          };
        }),
      );
      const plain = jobs.filter(({ label }) => !needsInput(label));
      // One print has the same number of copies of each label, so there is one for each number.
      for (const count of new Set(plain.map(({ copies }) => copies))) {
        const batch = plain.filter(({ copies }) => copies === count);
        const labels = batch.map(({ label }) => label);
        // Stops after a refusal: people have been told why, and need not hear it for every other number.
        if (!(await printLabels({ labels, count, source: SOURCE }))) return;
        for (const { item } of batch) await addOnHand(item, count);
      }
      for (const { item, label, copies } of jobs.filter((job) => needsInput(job.label))) {
        try {
          await authenticateLabelAction(label);
        } catch (error) {
          logLabels("PREP_LABEL_WITHOUT_LOGIN", { reason: String(error) });
          return;
        }
        await openAtPrintTime(showPortalAsync, {
          label,
          quantity: copies,
          onPrinted: (printed) => void addOnHand(item, printed),
        });
      }
    },
    { isTap: true, event: "PREP_LABELS_NOT_PRINTED", text: t("The labels could not be printed.") },
  );
  return { print: save, isPrinting: isSaving };
};
