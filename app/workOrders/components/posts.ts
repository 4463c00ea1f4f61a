import { isUnread, type Readable } from "../../logbook/notes/isUnread";

interface Post extends Readable {
  readonly flagType?: string | null;
}

// Posts need a sign-in, so without a person there are none.

export const getFlaggedPosts = <P extends Post>(
  posts: readonly P[] | null | undefined,
  personId: string | null | undefined,
): readonly P[] => (posts && personId ? posts.filter(({ flagType }) => flagType === "FLAGGED") : []);

/** Posts by others that the person hasn't read. */
export const getUnreadPosts = <P extends Post>(
  posts: readonly P[] | null | undefined,
  personId: string | null | undefined,
): readonly P[] => (posts && personId ? posts.filter((post) => isUnread(post, personId)) : []);
