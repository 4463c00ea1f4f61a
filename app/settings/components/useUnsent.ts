import { useEffect, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { useStable } from "../../components/useStable";
import { onError } from "../../core/logging";
import { followTables } from "../../database";
import { tablesGoingUp } from "../../database/entities";
import { syncInfoSelector, syncUp } from "../../state/syncInfo";
import { selectUploads } from "../../sync/state/fileUpload";
import { readUnsent, type Unsent } from "../../sync/unsent";

/** If counting fails, we assume unsent changes, so that nobody deletes them. */
const NOT_KNOWN: Unsent = { isWaiting: true, failedFiles: 0 };

/**
 * Counts the changes and files that are not at the server yet, and starts sending them. Counts again after each change
 * or sync; call `count` right before deleting data. `unsent` is null until the first count is done.
 */
export const useUnsent = (): { readonly unsent: Unsent | null; readonly count: () => Promise<Unsent> } => {
  const dispatch = useDispatch();
  const [unsent, setUnsent] = useState<Unsent | null>(null);
  const uploads = useSelector(selectUploads);
  const { syncingUp } = useSelector(syncInfoSelector);
  const count = useStable(async () => {
    const found = await readUnsent().catch((error: unknown) => {
      onError("UNSENT_CHANGES_NOT_COUNTED", error);
      return NOT_KNOWN;
    });
    setUnsent(found);
    return found;
  });
  useEffect(() => void count(), [count, uploads, syncingUp]);
  useEffect(() => followTables(tablesGoingUp, count), [count]);
  const isWaiting = unsent?.isWaiting ?? false;
  useEffect(() => {
    // Changes are sent by themselves only after a pause, which is too late for somebody who waits here.
    if (isWaiting) dispatch(syncUp());
  }, [isWaiting, dispatch]);
  return { unsent, count };
};
