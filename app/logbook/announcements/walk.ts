/*
 * Puts the announcements into the order in which they are shown and finds those that must come
 * again. Both functions work from their arguments alone, so the steps can be computed anew on each
 * render.
 */
import type { FileInfo } from "../../files/fileInfo";
import type { SelectedOption } from "../state/announcements";

export interface Question {
  readonly id: string;
  readonly prompt?: string | null;
  readonly correctOption: { readonly id: string };
  readonly options: readonly { readonly id: string; readonly labelText?: string | null }[];
}

export interface Announcement {
  readonly id: string;
  readonly title?: string | null;
  readonly file?: FileInfo | null;
  readonly questions: readonly Question[];
}

/** One screen of the pop-up: an announcement, or one of its questions. */
export interface Step {
  readonly announcement: Announcement;
  /**
   * Missing when the step shows the announcement itself.
   */
  readonly question?: Question;
}

/** All announcements come before the first question. */
export const getSteps = (announcements: readonly Announcement[]): readonly Step[] => [
  ...announcements.map((announcement) => ({ announcement })),
  ...announcements.flatMap((announcement) =>
    announcement.questions.map((question) => ({ announcement, question })),
  ),
];

/** The announcements with a wrong answer. */
export const getFailed = (
  announcements: readonly Announcement[],
  answers: readonly SelectedOption[],
): readonly Announcement[] => {
  // An unanswered question doesn't count as wrong here; the walk has to keep people from passing
  // one.
  const wrong = answers.filter(({ id, correctOptionId }) => id !== correctOptionId);
  // Filtering the announcements keeps their order and names each once, however many of its answers
  // were wrong.
  return announcements.filter(({ id }) => wrong.some(({ announcementId }) => announcementId === id));
};
