/*
 * Finds the notes a person may see, newest first, and searches them by the text and names that
 * people read on the screen. Visibility is applied alongside each filter, so no argument can widen
 * it.
 */
import { allOf, contains, oneOf, raw, sql, type Sql } from "../execution/sql";
import { enums } from "../types/enums";
import { isNoteVisibleTo } from "../types/notes";
import type { RootFields } from "./rootField";

const { FLAGGED, RESOLVED } = enums.FlagTypeEnum;

const wasReadBy = (note: Sql, personId: string | null): Sql =>
  sql`EXISTS (SELECT 1 FROM NoteReader reader WHERE reader.noteId = ${note}.id AND reader.readerId = ${personId})`;

/**
 * The outer trim removes the space left by a missing part: "Ben" without a last name stays "Ben".
 */
const nameOf = (person: Sql): Sql =>
  sql`trim(trim(coalesce(${person}.firstName, '')) || ' ' || trim(coalesce(${person}.lastName, '')))`;

/**
 * A text as people read it, with "@Ana Ruiz" in place of "@[", the person's id and "]". It is taken apart at each "@[" by
 * making a list in JSON of it.
 */
const asRead = (body: Sql): Sql =>
  sql`CASE WHEN instr(${body}, '@[') = 0 THEN ${body} ELSE (
    SELECT group_concat(
      CASE
        WHEN part.key = 0 THEN part.value
        WHEN substr(part.value, 33, 1) = ']' THEN '@' || coalesce(${nameOf(raw("person"))}, '') || substr(part.value, 34)
        ELSE '@[' || part.value
      END, '' ORDER BY part.key)
    FROM json_each('[' || replace(json_quote(${body}), '@[', '","') || ']') part
    LEFT JOIN Person person ON person.id = substr(part.value, 1, 32) AND person.active = 1
  ) END`;

const mentions = (note: Sql, search: string): Sql =>
  oneOf(
    contains(asRead(sql`${note}.body`), search),
    sql`EXISTS (SELECT 1 FROM NoteAction comment
      WHERE comment.noteId = ${note}.id AND ${contains(asRead(sql`comment.body`), search)})`,
    sql`EXISTS (SELECT 1 FROM Person author
      WHERE author.id = ${note}.authorId AND ${contains(nameOf(raw("author")), search)})`,
  );

export const noteFields = {
  notes: {
    // A flagType other than the two, or isVisibleInLogbook: false, doesn't narrow the notes. Both
    // time limits include the second they name, and 0 counts as no limit. EXISTS gives 1 or 0, so
    // isRead is turned into the same numbers to compare them.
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
    order: { createTime: "DESC" },
    limit: ({ first }) => first,
  },
} satisfies RootFields;
