import { graphql } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { type Query, useLiveQuery } from "../../graphql/client";
import type { NoteDisplayQuery } from "./__generated__/NoteDisplayQuery.graphql";

const noteQuery = graphql`
  query NoteDisplayQuery($noteId: ID!) {
    node(id: $noteId) {
      ... on Note @alias(as: "note") {
        id
        isActive
        author {
          id
        }
        noteReaders {
          reader {
            id
          }
        }
        ...NoteListScreen_note
      }
    }
  }
`;

type FoundNote = NonNullable<NonNullable<NoteDisplayQuery["response"]["node"]>["note"]>;

interface OpenNote {
  readonly query: Query<unknown>;
  /** Empty as well when it was removed, or is not for the person who is signed in. */
  readonly note: FoundNote | null;
  readonly isRestricted: boolean;
}

/** One note with all that is written about it, as it changes. It is for its author and for those who have the logbook. */
export const useNote = (noteId: string): OpenNote => {
  const { authedPersonId, isLogbookAdmin } = useAuth();
  const query = useLiveQuery<NoteDisplayQuery>(noteQuery, { noteId });
  const found = query.data?.node?.note;
  const note = found?.isActive ? found : null;
  const isAuthor = authedPersonId !== undefined && note?.author?.id === authedPersonId;
  const isRestricted = note !== null && !isAuthor && !isLogbookAdmin;
  return { query, note: isRestricted ? null : note, isRestricted };
};
