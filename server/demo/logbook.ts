/*
 * Fills the logbook of a place with demo notes, their comments and their readers, as far as the
 * clock has come. writeLogbook picks the notes for each day by weekday, drops those that aren't
 * complete yet or are already stored, and passes the rest to writeNote in one transaction. A note
 * about a checklist item is linked through a query on stored answers, so those answers have to be
 * written before the logbook.
 */
import { idOf } from "../../app/core/uuid";
import { Note, NoteAction, NoteLinkType, NoteReader } from "../../app/database/entities";
import type { LocationDatabase } from "../data/locationDatabase";
import { checklists } from "./content/checklists";
import { type DemoComment, type DemoNote, logbook } from "./content/logbook";
import type { Place } from "./content/places";
import { addDays, at } from "./day";
import { companyId, itemIdOf, locationIdOf, personIdOf } from "./location";
import { createWriter, type Writer, withoutWritten } from "./rows";

const DAYS_OF_HISTORY = 6;
const MINUTE = 60;

const FLAGS = { flagged: 1, resolved: 0 } as const;
/**
 * Three states: 1 for flagged, 0 for resolved, and null for an entry that says nothing about a
 * flag.
 */
const flagOf = ({ flag }: DemoComment) => (flag ? FLAGS[flag] : null);

/** The application stores mentions with the person's id, not the name. */
const withMentions = (text: string): string =>
  text.replaceAll(/@\[([^\]]+)\]/g, (_, name: string) => `@[${personIdOf(name)}]`);

/** The last answer to the item before this time. */
function answerTo(
  { checklist, item }: NonNullable<DemoNote["on"]>,
  database: LocationDatabase,
  time: number,
) {
  const list = checklists.find(({ title }) => title === checklist);
  const position = list?.items.findIndex(({ text }) => text === item) ?? -1;
  // Stops at once when the content names a checklist or item that doesn't exist.
  if (!list || position < 0) throw new Error(`${checklist} has no item ${item}`);
  const [answer] = database.query(
    "SELECT id FROM ItemResult WHERE itemTemplateId = ? AND completionTime <= ? ORDER BY completionTime DESC LIMIT 1",
    itemIdOf(list, position),
    time,
  );
  // With no answer completed by then, the note is written without a link.
  return answer ? { linkType: NoteLinkType.ItemResult, linkId: String(answer.id) } : {};
}

function writeNote(
  write: Writer,
  database: LocationDatabase,
  locationId: string,
  noteId: string,
  note: DemoNote,
  day: Date,
): void {
  const { comments = [], readBy = [] } = note;
  const createTime = at(day, note.time);
  // The last entry with a flag decides the state of the whole note: flagged in the note and
  // resolved in a comment gives 0. Comments without a flag change nothing.
  const flag = [note, ...comments].findLast((entry) => entry.flag);
  write(Note, {
    id: noteId,
    body: withMentions(note.text),
    authorId: personIdOf(note.by),
    companyId,
    locationId,
    flagged: flag ? flagOf(flag) : null,
    createTime,
    updateTime: createTime,
    ...(note.on && answerTo(note.on, database, createTime)),
  });
  for (const comment of comments) {
    const time = at(day, comment.time);
    // The id rests on the note and the time, so two comments on one note need different times.
    write(NoteAction, {
      id: idOf("comment", noteId, comment.time),
      noteId,
      body: withMentions(comment.text),
      authorId: personIdOf(comment.by),
      locationId,
      flagged: flagOf(comment),
      createTime: time,
      updateTime: time,
    });
  }
  readBy.forEach((name, at) => {
    // `at` is the reader's index here and hides the imported function. Readers follow 7 minutes
    // apart: the first after 7, the third after 21.
    const time = createTime + (at + 1) * 7 * MINUTE;
    write(NoteReader, {
      id: idOf("reader", noteId, name),
      noteId,
      readerId: personIdOf(name),
      createTime: time,
      updateTime: time,
    });
  });
}

/** Writes what has been said by now. A note comes together with its comments. `now` is in seconds. */
export function writeLogbook(database: LocationDatabase, place: Place, now: number, isNewDay: boolean): void {
  const locationId = locationIdOf(place.name);
  const today = new Date(now * 1000);
  // A new day covers today and the six days before it, so each weekday's notes are considered
  // once. Otherwise only today is looked at.
  const days = Array.from({ length: isNewDay ? DAYS_OF_HISTORY + 1 : 1 }, (_, back) => addDays(today, -back));
  // A note waits for its last comment: written at 9:00 and last commented at 11:15, it appears
  // whole at 11:15. This takes the final array entry, so comments must be in order of time.
  const wanted = days
    .flatMap((day) => (logbook[day.getDay()] ?? []).map((note) => ({ day, note })))
    .filter(({ day, note }) => at(day, (note.comments?.at(-1) ?? note).time) <= now)
    .map(({ day, note }) => ({ day, note, id: idOf("note", place.name, at(day, note.time)) }));
  // Place and time make up the id, so repeated calls arrive at the same ids and can skip what is
  // stored. Two notes in one place need different times.
  const missing = withoutWritten(database, "Note", wanted);
  if (missing.length === 0) return;
  database.transaction(() => {
    const write = createWriter(database);
    for (const { day, note, id } of missing) writeNote(write, database, locationId, id, note, day);
  });
}
