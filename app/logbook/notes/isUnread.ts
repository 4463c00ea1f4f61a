export interface Readable {
  readonly author?: { readonly id: string } | null;
  readonly noteReaders?: readonly { readonly reader?: { readonly id: string } | null }[] | null;
}

/** Whether somebody else wrote it, and the person has not read it yet. */
export const isUnread = ({ author, noteReaders }: Readable, personId: string): boolean =>
  author?.id !== personId && !noteReaders?.some(({ reader }) => reader?.id === personId);
