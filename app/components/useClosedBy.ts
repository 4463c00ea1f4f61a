import { useEffect } from "react";

/** Closes a question that need not be answered any more. */
export const useClosedBy = (isOver: AbortSignal | undefined, cancel: () => void): void =>
  useEffect(() => {
    if (isOver?.aborted) cancel();
    isOver?.addEventListener("abort", cancel);
    return () => isOver?.removeEventListener("abort", cancel);
  }, [isOver, cancel]);
