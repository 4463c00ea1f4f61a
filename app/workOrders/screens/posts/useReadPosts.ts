import { useEffect, useEffectEvent } from "react";
import { graphql } from "relay-runtime";
import { logLists } from "../../../core/logging";
import { commitInBackground } from "../../../graphql/client/mutations";
import type { WorkOrderInstancePosts_markNotesAsRead_Mutation as Mutation } from "./__generated__/WorkOrderInstancePosts_markNotesAsRead_Mutation.graphql";

const mutation = graphql`
  mutation WorkOrderInstancePosts_markNotesAsRead_Mutation($input: MarkNotesReadByPersonInput!) {
    markNotesReadByPerson(input: $input) {
      noteReaders {
        id
      }
    }
  }
`;

/** Notes that the person has read what they found. What comes while they are there is noted at the next opening. */
export const useReadPosts = (noteIds: readonly string[], personId: string): void => {
  const markRead = useEffectEvent(() => {
    if (noteIds.length === 0) return;
    // Nobody has asked for it. What fails is tried again at the next opening.
    void commitInBackground<Mutation>({ mutation, variables: { noteIds }, personId }).catch((error) =>
      logLists.error("POSTS_NOT_MARKED_READ", error),
    );
  });
  useEffect(() => markRead(), []);
};
