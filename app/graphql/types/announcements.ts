/*
 * Maps the announcement types of the schema to their tables: plain fields to columns, `reference`
 * fields through an id in the row itself, and `children` fields through the column by which other
 * rows point back. Confirmations differ from the other types: they are read through a subquery
 * that gives them an id of its own making.
 */
import { AnnouncementConfirmation } from "../../database/entities/announcements";
import { children, column, common, reference, type TypeMapping } from "../execution/mapping";

/**
 * The subquery makes its own `id`, so the stored one is left out; otherwise there would be two
 * columns of that name. With person p and announcement a the new id is p_a.
 */
const confirmationColumns = AnnouncementConfirmation.columns
  .map(({ name }) => name)
  .filter((name) => name !== "id")
  .join(", ");

export const announcementTypes = {
  Announcement: {
    table: "Announcement",
    fields: {
      ...common,
      file: reference("fileId"),
      location: reference("locationId"),
      shouldDisplayImmediately: column("displayImmediately"),
      canShareAll: column("shareAll"),
      startTimestamp: column("startDate"),
      expirationTimestamp: column("expirationDate"),
      readers: children("announcementId"),
      questions: children("announcementId", { order: { sortOrder: "ASC" } }),
    },
  },
  AnnouncementQuestion: {
    table: "AnnouncementQuestion",
    fields: {
      ...common,
      announcement: reference("announcementId"),
      options: children("questionId"),
      correctOption: reference("correctOptionId"),
    },
  },
  AnnouncementOption: {
    table: "AnnouncementOption",
    fields: {
      ...common,
      announcement: reference("announcementId"),
      question: reference("questionId"),
      correctOption: reference("correctOptionId"),
    },
  },
  AnnouncementConfirmation: {
    table: "AnnouncementConfirmation",
    // Named by person and announcement and not by `id`: two devices may each have made a row for the same two.
    rows: `(SELECT personId || '_' || announcementId AS id, ${confirmationColumns} FROM AnnouncementConfirmation)`,
    key: ["personId", "announcementId"],
    fields: {
      ...common,
      announcement: reference("announcementId"),
      person: reference("personId"),
      completionTimestamp: column("completionTime"),
    },
  },
} satisfies Record<string, TypeMapping>;
