export interface Readable {
  readonly author?: { readonly id: string } | null;
  readonly noteReaders?: readonly { readonly reader?: { readonly id: string } | null }[] | null;
}

/** Whether the person hasn't read a note by somebody else. */
export const isUnread = ({ author, noteReaders }: Readable, personId: string): boolean =>
  author?.id !== personId && !noteReaders?.some(({ reader }) => reader?.id === personId);
