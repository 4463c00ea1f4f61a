interface Post {
  readonly flagType?: string | null;
  readonly author?: { readonly id: string } | null;
  readonly noteReaders?: readonly { readonly reader?: { readonly id: string } | null }[] | null;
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
): readonly P[] =>
  posts && personId
    ? posts.filter(
        ({ author, noteReaders }) =>
          author?.id !== personId && !noteReaders?.some(({ reader }) => reader?.id === personId),
      )
    : [];
