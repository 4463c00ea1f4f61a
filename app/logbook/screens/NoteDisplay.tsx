/*
 * Loads one entry by its id and hands it to the viewer, or shows a text in its place. If the query
 * brings no note, the unposted comment for that id is still drawn below the text, so it doesn't
 * depend on the entry being readable.
 */
import { EmptyState, useDimensions } from "../../components";
import { t } from "../../core/translator";
import { QueryState } from "../../graphql/client";
import { NoteListScreen } from "../viewer/NoteListScreen";
import { useNote } from "../viewer/useNote";
import { UnpostedComment } from "../writing/UnpostedComment";

/** The open entry. */
export const NoteDisplay = ({ noteId }: { readonly noteId: string }) => {
  const { query, note } = useNote(noteId);
  return (
    <QueryState
      query={query}
      data={note}
      empty={
        <EmptyState header={t("This entry was removed, or is not for you to read.")}>
          <UnpostedComment noteId={noteId} />
        </EmptyState>
      }
      failed={t("The entry could not be read")}
    >
      {(shown) => <NoteListScreen note={shown} />}
    </QueryState>
  );
};

/** Shown beside the list while no entry is open. A phone has no room for it. */
export const NoteDisplayPrompt = () => {
  const { isMobile } = useDimensions();
  // On a phone the expression is `false`, which React draws as nothing.
  return !isMobile && <EmptyState icon="note-text-outline" caption={t("Select an entry from the left.")} />;
};
