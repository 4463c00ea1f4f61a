/*
 * Reads from the device's database which lists have a change mark, again whenever the answer given
 * to the hook changes, and returns them as global ids.
 */
import { useEffect, useState } from "react";
import { attempt } from "../../../core/async/attempt";
import { toGlobalId } from "../../../core/globalId";
import { dbManager } from "../../../database";

const readUnsentListIds = async (): Promise<readonly string[]> => {
  const marks = await dbManager.runReadQuery(
    "SELECT itemId FROM DirtyEvent WHERE tableName = 'ListInstance'",
  );
  return marks.map(({ itemId }) => toGlobalId("ListInstance", String(itemId)));
};

/**
 * One shared array, so that its identity stays the same from render to render.
 */
const NONE: readonly string[] = [];

/** Lists with changes that the server hasn't received. Looked up after each of its answers. */
export const useUnsentListIds = (answer: unknown): readonly string[] => {
  const [ids, setIds] = useState(NONE);
  useEffect(() => {
    if (answer === null) return;
    // Cleared by the cleanup, so a slow read can't replace the ids of a later answer.
    let isCurrent = true;
    void attempt("UNSENT_LISTS_NOT_READ", async () => {
      const found = await readUnsentListIds();
      if (isCurrent) setIds(found);
    });
    return () => void (isCurrent = false);
  }, [answer]);
  return answer === null ? NONE : ids;
};
