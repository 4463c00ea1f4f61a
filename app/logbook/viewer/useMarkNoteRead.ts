import { useEffect } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { logGeneral } from "../../core/logging";
import { commitInBackground } from "../../graphql/client/mutations";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { isUnread, type Readable } from "../notes/isUnread";
import type { useMarkNoteReadMutation as Mutation } from "./__generated__/useMarkNoteReadMutation.graphql";

const mutation = graphql`
  mutation useMarkNoteReadMutation($input: MarkNoteReadByPersonInput!) {
    markNoteReadByPerson(input: $input) {
      noteReader {
        id
      }
    }
  }
`;

interface OpenNote extends Readable {
  readonly id: string;
}

/** Records that the signed-in person has read another person's note. */
export const useMarkNoteRead = (note: OpenNote | null): void => {
  const personId = useSelector(selectAuthedPersonId);
  const unreadId = note && personId && isUnread(note, personId) ? note.id : undefined;
  useEffect(() => {
    if (!personId || !unreadId) return;
    // Fails silently, since nobody has asked for it. The next opening tries again.
    commitInBackground<Mutation>({ mutation, variables: { noteId: unreadId }, personId }).catch((error) =>
      logGeneral.error("NOTE_NOT_MARKED_READ", error),
    );
  }, [personId, unreadId]);
};
