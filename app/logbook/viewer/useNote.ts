import { useState } from "react";
import { graphql } from "react-relay";
import { useLiveQuery, useQuery } from "../../graphql/client";
import type { NoteDisplay_online_Query } from "./__generated__/NoteDisplay_online_Query.graphql";
import type { NoteDisplayQuery } from "./__generated__/NoteDisplayQuery.graphql";
import { useMarkNoteRead } from "./useMarkNoteRead";

graphql`
  fragment useNote_note on Note {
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
  }
`;
const noteQuery = graphql`
  query NoteDisplayQuery($noteId: ID!) {
    node(id: $noteId) {
      ... on Note @alias(as: "note") {
        ...useNote_note @relay(mask: false)
        ...NoteListScreen_note @arguments(isHere: true)
      }
    }
  }
`;
const elsewhereQuery = graphql`
  query NoteDisplay_online_Query($noteId: ID!) {
    node(id: $noteId) {
      ... on Note @alias(as: "note") {
        ...useNote_note @relay(mask: false)
        ...NoteListScreen_note @arguments(isHere: false)
      }
    }
  }
`;

interface Options {
  /** Also looks at the server for notes of other locations, whose lists are in reports. Those can only be read. */
  readonly anywhere?: boolean;
}

/**
 * A note with its comments, which follows changes. Null when it was deleted or the person may not read it. Using this
 * hook marks the note as read.
 */
export const useNote = (noteId: string, { anywhere = false }: Options = {}) => {
  // Asks only one of the two at a time: both write into the same record store, and the device's "not found" would stay
  // there.
  const [isElsewhere, setIsElsewhere] = useState(false);
  const here = useLiveQuery<NoteDisplayQuery>(noteQuery, { noteId }, { skip: isElsewhere });
  if (anywhere && here.data?.node === null) setIsElsewhere(true);
  const there = useQuery<NoteDisplay_online_Query>(elsewhereQuery, { noteId }, { skip: !isElsewhere });

  const query = isElsewhere ? there : here;
  const found = query.data?.node?.note;
  const note = found?.isActive ? found : null;
  useMarkNoteRead(isElsewhere ? null : note);
  return { query, note, isElsewhere };
};
