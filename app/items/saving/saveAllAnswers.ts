import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { t } from "../../core/translator";
import { isItemHidden } from "../../listEngine/items";
import { ITEM_TYPES } from "../../listEngine/itemTypes";
import { getTexts } from "../../listEngine/kit/texts";
import { checkIsSaved } from "../components/item/UnsavedAnswerNotice";
import type { ItemResultRecord } from "../components/records/itemResultRecord";
import { getUnsavedAnswer, saveAllKept, whenSettled } from "./unsavedAnswers";

/** Until somebody stops it, the item of a stopwatch has a value and is still open. */
export const checkIsRunning = (item: ItemResultRecord): boolean =>
  item.itemTemplate?.type === ITEM_TYPES.STOPWATCH &&
  item.resultDouble != null &&
  item.completionTimestamp == null &&
  !isItemHidden(item);

/**
 * Saves all answers of a list before it is submitted. Gives false when one is not saved, or when the list would end with
 * a stopwatch running: the person is told, unless they gave the answer up themselves.
 */
export async function saveAllAnswers(
  getItemResults: () => readonly ItemResultRecord[],
  endsList = true,
): Promise<boolean> {
  saveAllKept();
  const settled = await Promise.all(getItemResults().map(({ id }) => whenSettled(id)));
  if (settled.includes(false)) return false;
  const count = getItemResults().filter((item) => {
    const unsaved = getUnsavedAnswer(item.id);
    return unsaved && !checkIsSaved(item, unsaved.changes);
  }).length;
  if (count === 0) return !endsList || checkNothingRuns(getItemResults());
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

function checkNothingRuns(items: readonly ItemResultRecord[]): boolean {
  const running = items.find(checkIsRunning);
  if (!running) return true;
  const { text, localizedTexts } = running.itemTemplate ?? {};
  const item = getTexts(text, localizedTexts).primary;
  SnackbarManager.show(t('A stopwatch is still running: "%{item}". Stop it first.', { item }), {
    duration: SnackbarManager.LONG,
  });
  return false;
}
