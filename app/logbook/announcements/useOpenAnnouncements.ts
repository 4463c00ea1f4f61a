/*
 * Reads a person's open announcements with a live query and reshapes the rows for the walk. Each
 * stored question passes through a filter that yields one question or none, so the walk meets only
 * questions that can be passed. An announcement that loses all its questions stays in the list,
 * since it still has to be read.
 */
import { graphql } from "react-relay";
import { useLiveQuery } from "../../graphql/client";
import type { AnnouncementsQuery } from "./__generated__/AnnouncementsQuery.graphql";
import type { Announcement, Question } from "./walk";

type Stored = NonNullable<AnnouncementsQuery["response"]["announcements"]>[number];
type StoredQuestion = NonNullable<Stored["questions"]>[number];

/**
 * The question without withdrawn options. It is left out if its right answer was withdrawn, since nobody could pass.
 */
const getAsked = ({ id, isActive, prompt, correctOption, options }: StoredQuestion): readonly Question[] => {
  const offered = (options ?? []).filter((option) => option.isActive);
  // Without a stored right answer this is false as well. If Carrots is right but withdrawn, only
  // Chowder is offered and the result is an empty list.
  const canBeAnswered = offered.some((option) => option.id === correctOption?.id);
  return isActive && correctOption && canBeAnswered ? [{ id, prompt, correctOption, options: offered }] : [];
};

/** The announcements that a person still has to read and answer. `personId` is a global id. */
export const useOpenAnnouncements = (
  personId: string,
): { readonly announcements: readonly Announcement[]; readonly loading: boolean } => {
  const { data, loading } = useLiveQuery<AnnouncementsQuery>(
    graphql`
      query AnnouncementsQuery($filter: AnnouncementsFilter, $mode: ModeInput) {
        announcements(filter: $filter, mode: $mode) {
          id
          title
          file {
            id
            name
            fileExtension
            fileURI
            downloadTimestamp
            html
            width
            height
          }
          questions {
            id
            isActive
            prompt
            correctOption {
              id
            }
            options {
              id
              isActive
              labelText
            }
          }
        }
      }
    `,
    { filter: { personId } },
  );
  // Missing data also gives an empty list, so callers have to look at `loading` before they take
  // it to mean that nothing is open.
  const announcements = (data?.announcements ?? []).map(({ questions, ...announcement }) => ({
    ...announcement,
    questions: (questions ?? []).flatMap(getAsked),
  }));
  return { announcements, loading };
};
