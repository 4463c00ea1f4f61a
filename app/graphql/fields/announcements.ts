import { openAnnouncementSql } from "../../database/repositories/openAnnouncements";
import { parseGlobalId } from "../execution/ids";
import { allOf, contains, sql } from "../execution/sql";
import type { RootFields } from "./rootField";

export const announcementFields = {
  announcements: {
    where: (announcement, { args: { filter } }) =>
      allOf(
        sql`${announcement}.id IN (SELECT id FROM Announcement WHERE ${openAnnouncementSql(
          parseGlobalId(filter?.personId),
          { showsCompleted: filter?.shouldShowCompleted ?? false },
        )})`,
        filter?.searchString && contains(sql`${announcement}.title`, filter.searchString),
      ),
  },
  announcementQuestions: {
    where: (question, { args }) => sql`${question}.announcementId = ${parseGlobalId(args.announcementId)}`,
  },
  announcementOptions: {
    where: (option, { args }) => sql`${option}.questionId = ${parseGlobalId(args.announcementQuestionId)}`,
  },
  announcementConfirmations: {
    where: (confirmation, { args: { filter } }) =>
      sql`${confirmation}.announcementId = ${parseGlobalId(filter.announcementId[0])}
        AND ${confirmation}.personId = ${parseGlobalId(filter.personId)}`,
  },
} satisfies RootFields;
