/*
 * Asks whether to print all the same when an item's automatic tare has no weight. The caller has
 * to wait for the answer.
 */
import { confirm } from "../../../components/confirm";
import { t } from "../../../core/translator";

export const confirmMissingTare = (): Promise<boolean> =>
  confirm({
    title: t("Automatic tare weight missing"),
    text: t(
      "The automatic tare weight for this item has not been saved. Ensure a tare has been properly performed with an empty container before printing.",
    ),
    confirmText: t("Print"),
    isHarmless: true,
  });
