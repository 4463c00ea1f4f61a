import { useCallback, useRef } from "react";
import { useStore } from "react-redux";
import { graphql } from "react-relay";
import { logGeneral } from "../../core/logging";
import type { State } from "../../core/store/state";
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

interface ReadNote {
  readonly id: string;
  readonly author?: { readonly id: string } | null;
  readonly noteReaders?: readonly ({ readonly reader?: { readonly id: string } | null } | null)[] | null;
}

/**
 * Notes that the signed-in person has opened what somebody else wrote. They are taken from the store: the opening may
 * have come right after their sign-in.
 */
export const useMarkNoteRead = (): ((note: ReadNote) => void) => {
  const store = useStore<State>();
  const marked = useRef(new Set<string>());
  return useCallback(
    ({ id, author, noteReaders }) => {
      const personId = selectAuthedPersonId(store.getState());
      const receipt = `${id} ${personId}`;
      if (!personId || personId === author?.id || marked.current.has(receipt)) return;
      if (noteReaders?.some((read) => read?.reader?.id === personId)) return;
      marked.current.add(receipt);
      // Nobody has asked for it. What fails is tried again at the next opening.
      void commitInBackground<Mutation>({ mutation, variables: { noteId: id }, personId }).catch((error) => {
        marked.current.delete(receipt);
        logGeneral.error("NOTE_NOT_MARKED_READ", error);
      });
    },
    [store],
  );
};
