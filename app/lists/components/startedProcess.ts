import { useEffect, useEffectEvent } from "react";
import { openList } from "../../items/navigation/openList";
import { type History, useHistory, useLocation } from "../../router";

interface Listed {
  readonly id: string;
  readonly workflowInstance?: { readonly id: string } | null;
}

const stateFor = (processId: string): string => `started:${processId}`;

/** Shows the column with this path, in which a process that was just started opens as soon as it is there. */
export const showStarted = (history: History, path: string, processId: string): void =>
  history.replace(path, stateFor(processId));

/** Opens the process that was just started once synchronisation has brought it, unless people have gone on meanwhile. */
export const useOpenStarted = (lists: readonly Listed[] | null): void => {
  const history = useHistory();
  const { state } = useLocation();
  const id = lists?.find(
    ({ workflowInstance }) => workflowInstance && state === stateFor(workflowInstance.id),
  )?.id;
  const open = useEffectEvent((listId: string) => {
    const { pathname, search } = history.location;
    // Forgets the process, or the way back would open it again.
    history.replace(pathname + search);
    openList(history, listId);
  });
  useEffect(() => {
    if (id !== undefined) open(id);
  }, [id]);
};
