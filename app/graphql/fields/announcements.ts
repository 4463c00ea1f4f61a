import { openAnnouncementSql } from "../../database/repositories/openAnnouncements";
import { parseGlobalId } from "../execution/ids";
import { allOf, contains, sql } from "../execution/sql";
import { type RootField, rootField } from "./rootField";

interface AnnouncementsArgs {
  readonly filter?: {
    readonly personId?: string | null;
    readonly shouldShowCompleted?: boolean | null;
    readonly searchString?: string | null;
  } | null;
}

interface ConfirmationsArgs {
  readonly filter: { readonly announcementId: readonly string[]; readonly personId?: string | null };
}

export const announcementFields = {
  announcements: rootField<AnnouncementsArgs>({
    where: (announcement, { args: { filter } }) =>
      allOf(
        sql`${announcement}.id IN (SELECT id FROM Announcement WHERE ${openAnnouncementSql(
          parseGlobalId(filter?.personId),
          { showsCompleted: filter?.shouldShowCompleted ?? false },
        )})`,
        filter?.searchString && contains(sql`${announcement}.title`, filter.searchString),
      ),
  }),
  announcementQuestions: rootField<{ readonly announcementId?: string | null }>({
    where: (question, { args }) => sql`${question}.announcementId = ${parseGlobalId(args.announcementId)}`,
  }),
  announcementOptions: rootField<{ readonly announcementQuestionId?: string | null }>({
    where: (option, { args }) => sql`${option}.questionId = ${parseGlobalId(args.announcementQuestionId)}`,
  }),
  announcementConfirmations: rootField<ConfirmationsArgs>({
    where: (confirmation, { args: { filter } }) =>
      sql`${confirmation}.announcementId = ${parseGlobalId(filter.announcementId[0])}
        AND ${confirmation}.personId = ${parseGlobalId(filter.personId)}`,
  }),
} satisfies Record<string, RootField>;
