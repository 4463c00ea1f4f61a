import type { SelectorStoreUpdater } from "relay-runtime";

interface Response {
  readonly createNote?: { readonly note?: { readonly id: string } | null } | null;
}

/** Shows a new note below the item that it is about. */
export const createNoteUpdater =
  (itemId: string): SelectorStoreUpdater<Response> =>
  (store) => {
    const note = store.getRootField("createNote")?.getLinkedRecord("note");
    const item = store.get(itemId);
    if (note && item) item.setLinkedRecords([...(item.getLinkedRecords("notes") ?? []), note], "notes");
  };
