import { useState } from "react";
import { graphql } from "react-relay";
import { useLiveQuery, useQuery } from "../../graphql/client";
import type { NoteDisplayQuery } from "./__generated__/NoteDisplayQuery.graphql";
import { useMarkNoteRead } from "./useMarkNoteRead";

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

interface Options {
  /** Looks for it in other locations too, to whose lists reports lead. There it can only be read. */
  readonly anywhere?: boolean;
}

/**
 * One note with all that is written about it, as it changes. None when it was removed, and for who may not read it. Whoever
 * has opened it has read it.
 */
export const useNote = (noteId: string, { anywhere = false }: Options = {}) => {
  // Both answers go into one store: once the server is asked, the device isn't any more.
  const [isElsewhere, setIsElsewhere] = useState(false);
  const here = useLiveQuery<NoteDisplayQuery>(noteQuery, { noteId }, { skip: isElsewhere });
  if (anywhere && here.data?.node === null) setIsElsewhere(true);
  const there = useQuery<NoteDisplayQuery>(noteQuery, { noteId }, { online: true, skip: !isElsewhere });

  const query = isElsewhere ? there : here;
  const found = query.data?.node?.note;
  const note = found?.isActive ? found : null;
  useMarkNoteRead(isElsewhere ? null : note);
  return { query, note, isElsewhere };
};
