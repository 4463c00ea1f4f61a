import type { Dispatch } from "redux";
import { copy } from "../../components/ClipboardWrapper";
import { logLists } from "../../core/logging";
import { addToast } from "../../core/toaster";
import { t } from "../../core/translator";
import { explainClosed } from "../../graphql/client/tellWhyClosed";
import { ERRORS } from "../../listEngine/constants";
import { addFilesToQueue } from "../../sync/state/fileUpload";
import { getTyped } from "./getTyped";
import { readNewFiles, writeWithPhotos } from "./photos";
import type { ChangedItem, CommitOptions, ItemChanges, SavedItemResult } from "./types";
import { isItemShown, trackAnswer } from "./unsavedAnswers";
import { updateItemResult } from "./updateItemResults";
import { isProperty, updateProperty } from "./updateProperty";
import { withAuthor } from "./withAuthor";

interface Change {
  readonly itemResult: ChangedItem;
  readonly changes: ItemChanges;
  readonly options?: CommitOptions | undefined;
  readonly dispatch: Dispatch;
  /** The item belongs to a work order that only the server has. */
  readonly online?: boolean | undefined;
}

interface Saved {
  readonly isSaved: boolean;
  /** The changed item first. */
  readonly saved: readonly SavedItemResult[];
}

/** Shows an answer and writes it. If that fails, the answer is kept with its item for another try. */
export async function saveItemChange({
  itemResult,
  changes: given,
  options,
  dispatch,
  online,
}: Change): Promise<Saved> {
  const changes = withAuthor(given);
  let saved: readonly SavedItemResult[] = [];
  const update = isProperty(itemResult) ? updateProperty : updateItemResult;
  const write = async (written: ItemChanges) => {
    saved = await update(itemResult, written, online);
  };
  const failure = await trackAnswer(itemResult.id, { changes, options }, async () => {
    const missing = await writeWithPhotos(changes, write);
    if (missing > 0) dispatch(photosNotSaved(missing));
  });
  const isSaved = failure === null;
  if (isSaved) options?.onCompleted?.(saved);
  // The screen of a deleted work order closes, even if it hasn't done so yet.
  else if (!isItemShown(itemResult.id) || failure.message === ERRORS.WORK_ORDER_GONE)
    dispatch(notSaved(failure, itemResult, changes));
  if (isSaved && changes.photos)
    void readNewFiles(itemResult, saved[0]).then(
      (rows) => rows.length > 0 && dispatch(addFilesToQueue(rows)),
      // The next start looks for files that were not uploaded.
      (error: unknown) => logLists.error("PHOTOS_NOT_QUEUED", error),
    );
  return { isSaved, saved };
}

/**
 * Tells the person of a failure when the item's row, which would show it, is no longer on screen. If the list was deleted,
 * the row never comes back. So the notice has what was typed, and stays until it is closed.
 */
const notSaved = (failure: Error, itemResult: ChangedItem, changes: ItemChanges) => {
  const reason = explainClosed(failure);
  if (!reason)
    return addToast({
      toastId: "ANSWER_NOT_SAVED",
      content: t("An answer could not be saved. It is marked in its list, where you can try again."),
      timeOut: 8000,
    });
  const typed = getTyped(itemResult, changes);
  return addToast({
    toastId: `ANSWER_NOT_SAVED:${itemResult.id}`,
    content: [`${reason} ${t("This answer was not saved.")}`, typed].filter(Boolean).join("\n"),
    buttons: typed ? [{ title: t("Copy"), onPress: () => void copy(typed) }] : [],
  });
};

const photosNotSaved = (count: number) =>
  addToast({
    content: t(
      { one: "%{count} photo could not be saved.", other: "%{count} photos could not be saved." },
      { count },
    ),
  });
