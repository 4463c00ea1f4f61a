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

/**
 * Records that the person has read these posts. Posts that come while the screen is open are recorded at the next
 * opening.
 */
export const useReadPosts = (noteIds: readonly string[], personId: string): void => {
  const markRead = useEffectEvent(() => {
    if (noteIds.length === 0) return;
    // Fails silently, since nobody has asked for it. The next opening tries again.
    void commitInBackground<Mutation>({ mutation, variables: { noteIds }, personId }).catch((error) =>
      logLists.error("POSTS_NOT_MARKED_READ", error),
    );
  });
  useEffect(() => markRead(), []);
};
