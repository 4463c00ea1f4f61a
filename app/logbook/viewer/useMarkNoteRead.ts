import { useEffect } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { logGeneral } from "../../core/logging";
import { commitInBackground } from "../../graphql/client/mutations";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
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

interface OpenNote {
  readonly id: string;
  readonly author?: { readonly id: string } | null;
  readonly noteReaders?: readonly { readonly reader?: { readonly id: string } | null }[] | null;
}

/** Notes once that the signed-in person has opened what somebody else wrote. */
export const useMarkNoteRead = (note: OpenNote | null): void => {
  const personId = useSelector(selectAuthedPersonId);
  const isKnown =
    note?.author?.id === personId || note?.noteReaders?.some(({ reader }) => reader?.id === personId);
  const unreadId = isKnown ? undefined : note?.id;
  useEffect(() => {
    if (!personId || !unreadId) return;
    // Nobody has asked for it. What fails is tried again at the next opening.
    commitInBackground<Mutation>({ mutation, variables: { noteId: unreadId }, personId }).catch((error) =>
      logGeneral.error("NOTE_NOT_MARKED_READ", error),
    );
  }, [personId, unreadId]);
};
