import { allOf, contains, oneOf, sql, type Sql } from "../execution/sql";
import { enums } from "../types/enums";
import type { RootFields } from "./rootField";

const { FLAGGED, RESOLVED } = enums.FlagTypeEnum;

/** What others wrote is for roles with the logbook. Whether it was read narrows that, never the person's own notes. */
const isVisibleTo = (note: Sql, personId: string | null, isRead: boolean | null | undefined): Sql =>
  oneOf(
    sql`${note}.authorId = ${personId}`,
    allOf(
      sql`EXISTS (SELECT 1 FROM Person_Has_Group member JOIN "Group" role ON role.id = member.groupId
        WHERE member.personId = ${personId} AND member.active = 1 AND role.active = 1 AND role.logbookAccess = 1)`,
      isRead != null &&
        sql`${isRead ? 1 : 0} = EXISTS (
          SELECT 1 FROM NoteReader reader WHERE reader.noteId = ${note}.id AND reader.readerId = ${personId})`,
    ),
  );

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
        isVisibleTo(note, personId, filter?.isRead),
        filter?.searchString && mentions(note, filter.searchString),
      ),
  },
} satisfies RootFields;
