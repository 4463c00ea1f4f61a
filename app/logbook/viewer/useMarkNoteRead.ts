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

/** Notes once that the signed-in person has opened what somebody else wrote. */
export const useMarkNoteRead = (note: OpenNote | null): void => {
  const personId = useSelector(selectAuthedPersonId);
  const unreadId = note && personId && isUnread(note, personId) ? note.id : undefined;
  useEffect(() => {
    if (!personId || !unreadId) return;
    // Nobody has asked for it. What fails is tried again at the next opening.
    commitInBackground<Mutation>({ mutation, variables: { noteId: unreadId }, personId }).catch((error) =>
      logGeneral.error("NOTE_NOT_MARKED_READ", error),
    );
  }, [personId, unreadId]);
};
