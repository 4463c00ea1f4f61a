import { getContextInfo } from "../../core/context";
import type { ItemChanges } from "./types";

/** Names whose answer it is. By the time it is saved, somebody else may be signed in. */
export const withAuthor = (changes: ItemChanges): ItemChanges => ({
  ...changes,
  personId: changes.personId ?? getContextInfo().personId ?? undefined,
});
