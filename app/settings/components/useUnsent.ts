import { useEffect, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { useStable } from "../../components/useStable";
import { onError } from "../../core/logging";
import { followTables } from "../../database";
import { tablesGoingUp } from "../../database/entities";
import { syncInfoSelector, syncUp } from "../../state/syncInfo";
import { selectUploads } from "../../sync/state/fileUpload";
import { readUnsent, type Unsent } from "../../sync/unsent";

/** Nobody wipes a device on a guess. */
const NOT_KNOWN: Unsent = { isWaiting: true, failedFiles: 0 };

/**
 * What this device has and the server has not: counted at once, again when something is entered or sent, and by
 * `count` right before the data goes. Null until the first count is done. Whoever looks at it has it sent at once.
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
    // It would go by itself, but not before somebody has paused for a while.
    if (isWaiting) dispatch(syncUp());
  }, [isWaiting, dispatch]);
  return { unsent, count };
};
