import { type ReactNode, createContext, useContext } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useLiveQuery } from "../../graphql/client";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import type { AnnouncementsProviderQuery } from "./__generated__/AnnouncementsProviderQuery.graphql";

type Announcements = NonNullable<AnnouncementsProviderQuery["response"]["announcements"]>;

const none: Announcements = [];
const AnnouncementsContext = createContext<Announcements>(none);

/** Provides the announcements that the signed-in person has to read. */
export const AnnouncementsContextProvider = ({ children }: { readonly children: ReactNode }) => {
  const personId = useSelector(selectAuthedPersonId);
  const { data } = useLiveQuery<AnnouncementsProviderQuery>(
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
  return <AnnouncementsContext value={data?.announcements ?? none}>{children}</AnnouncementsContext>;
};

export const useAnnouncements = (): Announcements => useContext(AnnouncementsContext);
