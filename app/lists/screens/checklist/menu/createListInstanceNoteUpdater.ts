import type { SelectorStoreUpdater } from "relay-runtime";

interface Response {
  readonly createNote?: { readonly note?: { readonly id: string } | null } | null;
}

/** A list shows its newest note. */
export const createListInstanceNoteUpdater =
  (listInstanceId: string): SelectorStoreUpdater<Response> =>
  (store) => {
    const note = store.getRootField("createNote")?.getLinkedRecord("note");
    const list = store.get(listInstanceId);
    if (note && list) list.setLinkedRecords([note], "notes");
  };
