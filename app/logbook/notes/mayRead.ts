import { NoteLinkType } from "../../database/entities/notes";

interface Reader {
  readonly id?: string;
  readonly roles?: readonly ({ readonly isLogbookAdmin?: boolean | null } | null | undefined)[] | null;
}

export interface ReadableNote {
  readonly author?: { readonly id?: string } | null;
  readonly linkType?: number | null;
}

/** Whoever opens a work order reads its posts. Other notes are for their author and for roles that may use the logbook. */
export const mayRead = ({ id, roles }: Reader, { author, linkType }: ReadableNote): boolean =>
  linkType === NoteLinkType.WorkOrder ||
  author?.id === id ||
  Boolean(roles?.some((role) => role?.isLogbookAdmin));
