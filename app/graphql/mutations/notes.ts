/*
 * Writes notes and what people add to them: actions, changed text and read receipts. Where an
 * attachment may come along, the rows are queued inside the callback of saveWithFiles, which is
 * also handed the repositories they belong to. Changing a note or adding an action first passes
 * requireOpenNote, while a receipt asks only that the note exists. The answers are put together
 * from the rows at hand instead of being queried again.
 */
import { GraphQLError } from "graphql";
import { FILE_TYPES } from "../../core/constants";
import { logGeneral } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import { idOf } from "../../core/uuid";
import type { Connection } from "../../database";
import type { RowOf } from "../../database/entities/declare";
import { type Note, NoteLinkType } from "../../database/entities/notes";
import { type Keep, type StoredMedia, saveWithFiles } from "../../database/withCapturedFiles";
import { refuseGoneList } from "../../listEngine/closedLists";
import { ERRORS } from "../../listEngine/constants";
import { parseGlobalId } from "../execution/ids";
import { raw, sql } from "../execution/sql";
import type {
  AddActionToNoteInput,
  CreateNoteInput,
  FlagTypeEnum,
  MarkNoteReadByPersonInput,
  MarkNotesReadByPersonInput,
  UpdateNoteInput,
} from "../schema/inputs";
import { enums } from "../types/enums";
import { isNoteVisibleTo } from "../types/notes";
import {
  getMutationResolver,
  type MutationContext,
  type MutationResolvers,
  requireId,
  requirePerson,
} from "./mutation";

/** The value of the column `flagged`. */
const convertNoneToNull = (flag: FlagTypeEnum | null | undefined): number | null =>
  flag == null || flag === enums.FlagTypeEnum.NONE ? null : flag;

/**
 * Without a path nothing is kept and the result is null, so attachment?.id leaves the row's
 * attachmentId undefined.
 */
const keepAttachment = async (
  { attachmentPath: path, thumbnailPath, fileExtension }: AddActionToNoteInput | CreateNoteInput,
  keep: Keep,
): Promise<StoredMedia | null> =>
  path ? keep({ path, thumbnailPath, fileExtension, type: FILE_TYPES.NOTE_ATTACHMENT }) : null;

async function requireNote(connection: Connection, globalId: string) {
  const note = await connection.getRepository("Note").findOne({ where: { id: requireId("Note", globalId) } });
  if (!note) throw new GraphQLError("There is no such note");
  return note;
}

/** Whoever opens a work order reads its posts. */
async function mayRead({ id, linkType }: RowOf<typeof Note>, personId: string, connection: Connection) {
  if (linkType === NoteLinkType.WorkOrder) return true;
  // The visibility condition is given the name note, which must stay the same as the alias in the
  // FROM clause. One row back means that the person may read the note.
  const { text, values } = sql`SELECT 1 FROM Note note
    WHERE note.id = ${id} AND ${isNoteVisibleTo(raw("note"), personId)}`;
  return (await connection.runQuery(text, values)).length > 0;
}

/**
 * Reads the note that somebody wants to change. It can be changed also when its list is gone, since it stays in the
 * logbook. A note that nobody can open any more refuses, so that its author hears why and keeps the text.
 */
async function requireOpenNote(connection: Connection, globalId: string, personId: string) {
  const note = await requireNote(connection, globalId);
  // The checks for a note that is gone come before mayRead. Otherwise somebody whose note has
  // vanished could be told that they are no reader of it, instead of hearing NOTE_GONE.
  if (note.active === 0) throw new Error(ERRORS.NOTE_GONE);
  if (note.visibleInLogbook === 0 && note.linkId) await refuseGoneList(connection, note.linkId);
  if (!(await mayRead(note, personId, connection))) throw new GraphQLError("Only its readers change a note");
  return note;
}

/**
 * A person whose row is not found still gives an object with the id and null names, so a missing
 * row does not make the mutation fail.
 */
async function readPerson(connection: Connection, id: string) {
  const person = await connection.getRepository("Person").findOne({ where: { id } });
  return { id, firstName: person?.firstName ?? null, lastName: person?.lastName ?? null };
}

const createNote = getMutationResolver<CreateNoteInput>(async (input, context, connection) => {
  const { companyId, deviceId } = context;
  const author = await readPerson(connection, requirePerson(context));
  const linkId = parseGlobalId(input.linkId);
  // Leaving out linkId is allowed, and the note then hangs on nothing. Only an id that was given
  // but could not be parsed is refused.
  if (input.linkId && !linkId) throw new GraphQLError("The note hangs on something unknown");
  if (linkId) await refuseGoneList(connection, linkId);
  const now = nowInSeconds();
  const notes = connection.getRepository("Note");
  try {
    const note = await saveWithFiles(connection, context, [notes], async (keep) => {
      const attachment = await keepAttachment(input, keep);
      // Only an explicit false hides the note from the logbook; null or a missing value stores 1.
      // Both times take the same now, so a fresh note has equal createTime and updateTime.
      const row = notes.create({
        body: input.body ?? "",
        companyId,
        deviceId,
        authorId: author.id,
        linkId,
        linkType: input.linkType,
        flagged: convertNoneToNull(input.flagType),
        attachmentId: attachment?.id,
        visibleInLogbook: input.isVisibleInLogbook === false ? 0 : 1,
        createTime: now,
        updateTime: now,
      });
      return { ...row, attachment };
    });
    // Without a company or a link these stay empty, instead of becoming objects around an empty
    // id.
    const company = companyId && { id: companyId };
    const itemResult = linkId && { id: linkId };
    return { note: { ...note, author, company, itemResult, noteReaders: [], noteActions: [] } };
  } catch (error) {
    logGeneral.error("createNote", error);
    throw error;
  }
});

const addActionToNote = getMutationResolver<AddActionToNoteInput>(async (input, context, connection) => {
  const authorId = requirePerson(context);
  const { id: noteId, flagged: currentFlag } = await requireOpenNote(connection, input.noteId, authorId);
  // Null stands for an action that brings no flag, whether the input left it out or said NONE. The
  // note then keeps its own: if that is 2, the answer below says 2, and notes.update is not
  // called. If the action brings 1, the action, the note and the answer all get 1.
  const flagged = convertNoneToNull(input.flagType);
  const now = nowInSeconds();
  const [actions, notes] = connection.getRepositories("NoteAction", "Note");
  const noteAction = await saveWithFiles(connection, context, [actions, notes], async (keep) => {
    const attachment = await keepAttachment(input, keep);
    const row = actions.create({
      body: input.body ?? "",
      noteId,
      flagged,
      authorId,
      attachmentId: attachment?.id,
      createTime: now,
      updateTime: now,
    });
    if (flagged !== null) notes.update({ id: noteId, flagged });
    return { ...row, attachment };
  });
  const note = { id: noteId, flagged: flagged ?? currentFlag };
  return { noteAction: { ...noteAction, note, author: { id: authorId } } };
});

const updateNote = getMutationResolver<UpdateNoteInput>(async ({ body, ...input }, context, connection) => {
  const personId = requirePerson(context);
  const { id, authorId } = await requireOpenNote(connection, input.id, personId);
  // Stricter than addActionToNote: requireOpenNote lets any reader through, but the text itself
  // belongs to its author.
  if (authorId !== personId) throw new GraphQLError("Only its author changes a note");
  const notes = connection.getRepository("Note");
  notes.update({ id, body });
  await notes.save();
  return { note: { id, body } };
});

/** Each person has one receipt for a note, however often they read it, and on however many devices. */
async function markRead(globalId: string, context: MutationContext, connection: Connection) {
  const readerId = requirePerson(context);
  const { id: noteId } = await requireNote(connection, globalId);
  const readers = connection.getRepository("NoteReader");
  // The id is computed from the note and the reader, so two devices that each write the receipt on
  // their own arrive at the same row.
  const id = idOf("receipt", noteId, readerId);
  // The row is looked up by note and reader. The empty second argument means that a receipt
  // already there gets no new values, and the id serves only a row that has to be created.
  const receipt = await readers.updateOrCreate({ noteId, readerId }, {}, { id });
  await readers.save();
  return { ...receipt, note: { id: noteId }, reader: await readPerson(connection, readerId) };
}

const markNoteReadByPerson = getMutationResolver<MarkNoteReadByPersonInput>(
  async ({ noteId }, context, connection) => ({ noteReader: await markRead(noteId, context, connection) }),
);

const markNotesReadByPerson = getMutationResolver<MarkNotesReadByPersonInput>(
  async ({ noteIds }, context, connection) => {
    const noteReaders = [];
    // One after the other, so the answers keep the order of the ids, and an id given twice finds
    // the receipt that its first round saved. An unknown id rejects the whole call, after the
    // receipts before it have gone through their own save.
    for (const noteId of noteIds) noteReaders.push(await markRead(noteId, context, connection));
    return { noteReaders };
  },
);

export const noteMutations = {
  createNote,
  addActionToNote,
  updateNote,
  markNoteReadByPerson,
  markNotesReadByPerson,
} satisfies MutationResolvers;
