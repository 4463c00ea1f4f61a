import { isUnread, type Readable } from "../../logbook/notes/isUnread";

interface Post extends Readable {
  readonly flagType?: string | null;
}

// For nobody there are none: who isn't signed in reads no posts.

export const getFlaggedPosts = <P extends Post>(
  posts: readonly P[] | null | undefined,
  personId: string | null | undefined,
): readonly P[] => (posts && personId ? posts.filter(({ flagType }) => flagType === "FLAGGED") : []);

/** Those of others that the person has not read yet. */
export const getUnreadPosts = <P extends Post>(
  posts: readonly P[] | null | undefined,
  personId: string | null | undefined,
): readonly P[] => (posts && personId ? posts.filter((post) => isUnread(post, personId)) : []);
