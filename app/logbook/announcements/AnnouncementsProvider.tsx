/*
 * Runs one live query for the signed-in person's announcements and shares the rows through a React
 * context, so readers below the provider need no query of their own. Without a signed-in person
 * the query is skipped and they get the empty list.
 */
import { type ReactNode, createContext, useContext } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useLiveQuery, useReadAgain } from "../../graphql/client";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import type { AnnouncementsProviderQuery } from "./__generated__/AnnouncementsProviderQuery.graphql";

type Announcements = NonNullable<AnnouncementsProviderQuery["response"]["announcements"]>;

/**
 * One shared array, so the context value keeps its identity between renders while there is no
 * data, and readers don't render again for it.
 */
const none: Announcements = [];
/** In seconds. Announcements begin and end at their time. */
const BETWEEN_LOOKS = 60;
const AnnouncementsContext = createContext<Announcements>(none);

/** Provides the announcements that the signed-in person has to read. */
export const AnnouncementsContextProvider = ({ children }: { readonly children: ReactNode }) => {
  const personId = useSelector(selectAuthedPersonId);
  const result = useLiveQuery<AnnouncementsProviderQuery>(
    graphql`
      query AnnouncementsProviderQuery($filter: AnnouncementsFilter!, $mode: ModeInput!) {
        announcements(filter: $filter, mode: $mode) {
          id
          title
          questions {
            id
          }
        }
      }
    `,
    { filter: { personId } },
    { skip: !personId },
  );
  // The mere passing of time changes no row, so the query is also repeated. Null while nobody is
  // signed in, when there is nothing to repeat.
  useReadAgain(result, personId ? BETWEEN_LOOKS : null);
  return <AnnouncementsContext value={result.data?.announcements ?? none}>{children}</AnnouncementsContext>;
};

export const useAnnouncements = (): Announcements => useContext(AnnouncementsContext);
