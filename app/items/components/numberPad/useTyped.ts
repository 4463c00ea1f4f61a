import { useState } from "react";
import type { Entry } from "./entry";

export interface Finished {
  readonly text: string;
  /** To the next item. */
  readonly leadsOn: boolean;
}

/** What is typed. It outlasts the pad of an item, since people go on with the next ones while that is saved. */
export const useTyped = () => {
  /** Null until the first key. */
  const [entry, setEntry] = useState<Entry | null>(null);
  /** Numbers whose items are still to come. */
  const [ahead, setAhead] = useState<readonly Finished[]>([]);
  return { entry, setEntry, ahead, setAhead };
};

export type Typed = ReturnType<typeof useTyped>;
