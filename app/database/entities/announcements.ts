/*
 * Declares announcements, their questions and options, the groups they are linked to and each
 * person's answer. The tables refer to one another by text ids alone, with no foreign keys.
 * AnnouncementConfirmation makes its own id and times, while for the others create() leaves an
 * omitted id or time null.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

export const Announcement = entity("Announcement", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    title: text(),
    fileId: text(),
    locationId: text(),
    displayImmediately: int(),
    shareAll: int(),
    startDate: int(),
    expirationDate: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** One person's answer to an announcement. */
export const AnnouncementConfirmation = entity("AnnouncementConfirmation", {
  sync: "both",
  columns: {
    id: text({ default: newId }),
    personId: text({ key: true }),
    announcementId: text({ key: true, index: true }),
    locationId: text(),
    completionTime: int(),
    failedAttempts: int(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
  },
});

/**
 * The pair is the key, so a group is linked to an announcement once. Its dirty mark joins both in
 * declared order: announcement "a1" and group "g2" give "a1:g2".
 */
export const AnnouncementHasGroup = entity("AnnouncementHasGroup", {
  sync: "both",
  columns: {
    announcementId: text({ key: true }),
    groupId: text({ key: true }),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

export const AnnouncementQuestion = entity("AnnouncementQuestion", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    announcementId: text({ index: true }),
    prompt: text(),
    sortOrder: int(),
    correctOptionId: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/**
 * Only `questionId` has an index besides the key; finding options by `announcementId` gets no help
 * from one.
 */
export const AnnouncementOption = entity("AnnouncementOption", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    announcementId: text(),
    questionId: text({ index: true }),
    labelText: text(),
    correctOptionId: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/**
 * Without `sync`, rows stay on the device and need no `syncedTime`.
 */
export const AnnouncementsGroups = entity("AnnouncementsGroups", {
  columns: {
    AnnouncementId: text({ key: true, notNull: true }),
    GroupId: text({ key: true, notNull: true }),
  },
});
