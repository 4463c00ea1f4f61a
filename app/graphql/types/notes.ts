import { toGlobalId } from "../../core/globalId";
import { children, column, common, flag, reference, type TypeMapping } from "../execution/mapping";
import { oneOf, type Sql, sql } from "../execution/sql";
import { idOfPresent } from "../fields/permissions";
import { enums } from "./enums";

/** The column holds 1, 0 or NULL; the enumeration has a name for NULL too. */
const flagType = column("flagged", (flagged) => flagged ?? enums.FlagTypeEnum.NONE);

/** The notes on a list or an item, oldest first. */
export const notesOn = children("linkId", {
  order: { createTime: "ASC" },
  where: (note) => sql`${note}.active = 1`,
});

/** Notes by others are only for roles that may use the logbook. */
export const isNoteVisibleTo = (note: Sql, personId: string | null): Sql =>
  oneOf(
    sql`${note}.authorId = ${idOfPresent(personId)}`,
    sql`EXISTS (SELECT 1 FROM Person_Has_Group member JOIN "Group" role ON role.id = member.groupId
      WHERE member.personId = ${idOfPresent(personId)} AND member.active = 1 AND role.active = 1 AND role.logbookAccess = 1)`,
  );

export const noteTypes = {
  Note: {
    table: "Note",
    isVisibleTo: isNoteVisibleTo,
    fields: {
      ...common,
      isActive: flag("active"),
      flagType,
      linkId: column("linkId", (id) => (id ? toGlobalId("ItemResult", String(id)) : null)),
      linkType: column("linkType"),
      itemResult: reference("linkId"),
      attachment: reference("attachmentId"),
      noteActions: children("noteId", { order: { createTime: "ASC" } }),
      noteReaders: children("noteId", { where: (reader) => sql`${reader}.active = 1` }),
      author: reference("authorId"),
      company: reference("companyId"),
      location: reference("locationId"),
      device: reference("deviceId"),
      resolverPerson: reference("resolverId"),
      resolveTimestamp: column("resolveTime"),
      deleterPerson: reference("deleterId"),
    },
  },
  NoteAction: {
    table: "NoteAction",
    isVisibleTo: (comment, personId) =>
      sql`EXISTS (SELECT 1 FROM Note note WHERE note.id = ${comment}.noteId AND ${isNoteVisibleTo(sql`note`, personId)})`,
    fields: {
      ...common,
      flagType,
      note: reference("noteId"),
      attachment: reference("attachmentId"),
      author: reference("authorId"),
      location: reference("locationId"),
    },
  },
  NoteReader: {
    table: "NoteReader",
    rawId: true,
    fields: {
      note: reference("noteId"),
      reader: reference("readerId"),
      createTimestamp: common.createTimestamp,
      updateTimestamp: common.updateTimestamp,
    },
  },
} satisfies Record<string, TypeMapping>;
