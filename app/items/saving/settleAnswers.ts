import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { t } from "../../core/translator";
import { checkIsSaved } from "../components/item/UnsavedAnswerNotice";
import type { ItemResultRecord } from "../components/records/itemResultRecord";
import { getUnsavedAnswer, saveAllKept, whenSettled } from "./unsavedAnswers";

/**
 * Saves all answers of a list before it is submitted. Gives false when one is not saved: the person is told, unless they
 * gave it up themselves.
 */
export async function settleAnswers(getItemResults: () => readonly ItemResultRecord[]): Promise<boolean> {
  saveAllKept();
  const settled = await Promise.all(getItemResults().map(({ id }) => whenSettled(id)));
  if (settled.includes(false)) return false;
  const count = getItemResults().filter((item) => {
    const unsaved = getUnsavedAnswer(item.id);
    return unsaved && !checkIsSaved(item, unsaved.changes);
  }).length;
  if (count === 0) return true;
  const content = t(
    {
      one: "%{count} answer is not saved yet. It is marked in the list.",
      other: "%{count} answers are not saved yet. They are marked in the list.",
    },
    { count },
  );
  SnackbarManager.show(content, { duration: SnackbarManager.LONG });
  return false;
}
