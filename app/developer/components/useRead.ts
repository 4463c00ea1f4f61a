/*
 * Runs an asynchronous read and keeps its data, error and loading state for a screen. Raising the
 * round starts the effect again, which is how a retry works.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { logGeneral } from "../../core/logging";
import type { Query } from "../../graphql/client";

interface Read<Data> {
  readonly data: Data | null;
  readonly error: Error | null;
  readonly loading: boolean;
}

/** Reads data without GraphQL when a tool opens, and again with `retry`. `QueryState` can draw the result. */
export const useRead = <Data>(read: () => Promise<Data>): Query<Data> => {
  const [result, setResult] = useState<Read<Data>>({ data: null, error: null, loading: true });
  const [round, setRound] = useState(0);
  // Lets the effect call the newest function without listing it as a dependency, so a new function
  // on each render starts no new read.
  const readLatest = useEffectEvent(read);
  useEffect(() => {
    // Ignores the answer of a read that was replaced or whose component is gone.
    let isCurrent = true;
    const show = (next: Partial<Read<Data>>) => {
      if (isCurrent) setResult((before) => ({ ...before, error: null, loading: false, ...next }));
    };
    readLatest().then(
      (data) => show({ data }),
      (error: Error) => {
        logGeneral.error("DEVELOPER_TOOL_NOT_READ", error);
        show({ error });
      },
    );
    return () => void (isCurrent = false);
  }, [round]);
  const retry = () => {
    // Earlier data stays during a retry, and also if that fails.
    setResult((before) => ({ ...before, error: null, loading: true }));
    setRound((before) => before + 1);
  };
  return { ...result, offline: false, retry };
};
