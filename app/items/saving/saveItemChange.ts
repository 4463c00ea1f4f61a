import type { Dispatch } from "redux";
import { getContextInfo } from "../../core/context";
import { fromGlobalId } from "../../core/globalId";
import { logLists } from "../../core/logging";
import { addToast } from "../../core/toaster";
import { t } from "../../core/translator";
import { addFilesToQueue } from "../../sync/state/fileUpload";
import { readNewFiles, writeWithPhotos } from "./photos";
import type { ChangedItem, CommitOptions, ItemChanges, SavedItemResult } from "./types";
import { isItemShown, trackAnswer } from "./unsavedAnswers";
import { updateItemResult } from "./updateItemResults";
import { updateProperty } from "./updateProperty";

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
  const personId = given.personId ?? getContextInfo().personId ?? undefined;
  const changes = { ...given, personId };
  let saved: readonly SavedItemResult[] = [];
  const isOfWorkOrder = fromGlobalId(itemResult.id).type === "WorkOrderInstanceProperty";
  const update = isOfWorkOrder ? updateProperty : updateItemResult;
  const write = async (written: ItemChanges) => {
    saved = await update(itemResult, written, online);
  };
  const isSaved = await trackAnswer(itemResult.id, { changes, options }, async () => {
    const missing = await writeWithPhotos(changes, write);
    if (missing > 0) dispatch(photosNotSaved(missing));
  });
  if (isSaved) options?.onCompleted?.(saved);
  else if (!isItemShown(itemResult.id)) dispatch(notSaved());
  if (isSaved && changes.photos)
    void readNewFiles(itemResult, saved[0]).then(
      (rows) => rows.length > 0 && dispatch(addFilesToQueue(rows)),
      // The next start looks for files that were not uploaded.
      (error: unknown) => logLists.error("PHOTOS_NOT_QUEUED", error),
    );
  return { isSaved, saved };
}

/** Tells the person of a failure when the item's row, which would show it, is no longer on screen. */
const notSaved = () =>
  addToast({
    toastId: "ANSWER_NOT_SAVED",
    content: t("An answer could not be saved. It is marked in its list, where you can try again."),
    timeOut: 8000,
  });

const photosNotSaved = (count: number) =>
  addToast({
    content: t(
      { one: "%{count} photo could not be saved.", other: "%{count} photos could not be saved." },
      { count },
    ),
  });
