import { NoteLinkType } from "../../database/entities/notes";
import { getPersonRights } from "../../state/auth/permissions";
import type { Person } from "../../state/auth/person";

export interface ReadableNote {
  readonly author?: { readonly id?: string } | null;
  readonly linkType?: number | null;
}

/**
 * Whether somebody may open a note with its comments. Posts are for whoever opens their work order, other notes for their
 * author and for roles that may use the logbook.
 */
export const mayRead = (person: Partial<Person>, { author, linkType }: ReadableNote): boolean =>
  linkType === NoteLinkType.WorkOrder || author?.id === person.id || getPersonRights(person).isLogbookAdmin;
