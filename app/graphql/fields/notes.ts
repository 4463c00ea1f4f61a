import { allOf, contains, oneOf, sql, type Sql } from "../execution/sql";
import { enums } from "../types/enums";
import { isNoteVisibleTo } from "../types/notes";
import type { RootFields } from "./rootField";

const { FLAGGED, RESOLVED } = enums.FlagTypeEnum;

const wasReadBy = (note: Sql, personId: string | null): Sql =>
  sql`EXISTS (SELECT 1 FROM NoteReader reader WHERE reader.noteId = ${note}.id AND reader.readerId = ${personId})`;

const mentions = (note: Sql, search: string): Sql =>
  oneOf(
    contains(sql`${note}.body`, search),
    sql`EXISTS (SELECT 1 FROM NoteAction comment
      WHERE comment.noteId = ${note}.id AND ${contains(sql`comment.body`, search)})`,
    sql`EXISTS (SELECT 1 FROM Person author
      WHERE author.id = ${note}.authorId AND ${contains(sql`coalesce(author.firstName, '') || ' ' || coalesce(author.lastName, '')`, search)})`,
  );

export const noteFields = {
  notes: {
    where: (note, { args: { filter }, context: { personId } }) =>
      allOf(
        sql`${note}.active = 1`,
        Boolean(filter?.createAfterTimestamp) &&
          sql`${note}.createTime >= ${filter?.createAfterTimestamp ?? 0}`,
        Boolean(filter?.createBeforeTimestamp) &&
          sql`${note}.createTime <= ${filter?.createBeforeTimestamp ?? 0}`,
        (filter?.flagType === FLAGGED || filter?.flagType === RESOLVED) &&
          sql`${note}.flagged = ${filter.flagType}`,
        filter?.isVisibleInLogbook && sql`${note}.visibleInLogbook = 1`,
        isNoteVisibleTo(note, personId),
        // People always see their own notes, read or not.
        filter?.isRead != null &&
          oneOf(
            sql`${note}.authorId = ${personId}`,
            sql`${filter.isRead ? 1 : 0} = ${wasReadBy(note, personId)}`,
          ),
        filter?.searchString && mentions(note, filter.searchString),
      ),
  },
} satisfies RootFields;
