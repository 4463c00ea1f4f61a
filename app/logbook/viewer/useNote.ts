import { graphql } from "react-relay";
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

type OpenNote = NonNullable<NonNullable<NoteDisplayQuery["response"]["node"]>["note"]>;

/** One note with all that is written about it, as it changes. None when it was removed, and for who may not read it. */
export const useNote = (
  noteId: string,
): { readonly query: Query<unknown>; readonly note: OpenNote | null } => {
  const query = useLiveQuery<NoteDisplayQuery>(noteQuery, { noteId });
  const note = query.data?.node?.note;
  return { query, note: note?.isActive ? note : null };
};
