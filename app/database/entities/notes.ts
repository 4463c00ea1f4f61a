import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

/** Stored in `Note.linkType`: what the note belongs to. It begins at 1, since 0 would pass for no link. */
export const NoteLinkType = { ItemResult: 1, WorkOrderProperty: 2, WorkOrder: 3 } as const;

/** A logbook entry, or a note on an item or a work order. */
export const Note = entity("Note", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    /** People are mentioned as "@[", their id and "]". */
    body: text(),
    dirtyTime: int(),
    syncedTime: int(),
    companyId: text(),
    linkType: int(),
    attachmentId: text(),
    deviceId: text(),
    createTime: int({ default: nowInSeconds, index: true }),
    linkId: text({ index: true }),
    /** 1 flagged, 0 resolved, NULL neither. */
    flagged: int(),
    active: int({ default: 1 }),
    authorId: text(),
    dummyColumn: text(),
    updateTime: int({ default: nowInSeconds }),
    itemId: text(),
    visibleInLogbook: int({ default: 1 }),
    locationId: text({ syncUp: false }),
    resolverId: text({ syncUp: false }),
    resolveTime: int({ syncUp: false }),
    deleterId: text({ syncUp: false }),
  },
});

/** A comment on a note; it may change the note's flag. */
export const NoteAction = entity("NoteAction", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    body: text(),
    dirtyTime: int(),
    syncedTime: int(),
    attachmentId: text(),
    createTime: int({ default: nowInSeconds }),
    noteId: text({ index: true }),
    flagged: int(),
    active: int({ default: 1 }),
    authorId: text(),
    updateTime: int({ default: nowInSeconds }),
    locationId: text({ syncUp: false }),
  },
});

/** Who has read a note. */
export const NoteReader = entity("NoteReader", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    noteId: text({ index: true }),
    readerId: text(),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});
