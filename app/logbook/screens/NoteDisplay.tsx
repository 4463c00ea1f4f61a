import { useEffect } from "react";
import { EmptyState, useDimensions } from "../../components";
import { t } from "../../core/translator";
import { QueryState } from "../../graphql/client";
import { useMarkNoteRead } from "../notes/useMarkNoteRead";
import { NoteListScreen } from "../viewer/NoteListScreen";
import { useNote } from "../viewer/useNote";

/** The entry that is open. Whoever has opened it has read it. */
export const NoteDisplay = ({ noteId }: { readonly noteId: string }) => {
  const { query, note } = useNote(noteId);
  const markRead = useMarkNoteRead();
  useEffect(() => {
    if (note) markRead(note);
  }, [note, markRead]);
  return (
    <QueryState
      query={query}
      data={note}
      empty={t("This entry was removed, or is not for you to read.")}
      failed={t("The entry could not be read")}
    >
      {(shown) => <NoteListScreen note={shown} />}
    </QueryState>
  );
};

/** A phone has no room for it. */
export const NoteDisplayPrompt = () => {
  const { isMobile } = useDimensions();
  return !isMobile && <EmptyState icon="note-text-outline" caption={t("Select an entry from the left.")} />;
};
