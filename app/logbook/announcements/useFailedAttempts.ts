import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useQuery } from "../../graphql/client";
import { selectFailedAttempts, setFailedAttempts } from "../state/announcements";
import type { AnnouncementQuestionQuery } from "./__generated__/AnnouncementQuestionQuery.graphql";

/**
 * Reads how often the person has failed an announcement's questions, so that counting goes on from there. True when
 * that is known, or when there is no announcement.
 */
export const useFailedAttempts = (personId: string, announcementId: string | undefined): boolean => {
  const dispatch = useDispatch();
  const { data, loading } = useQuery<AnnouncementQuestionQuery>(
    graphql`
      query AnnouncementQuestionQuery($filter: AnnouncementConfirmationsFilter!, $mode: ModeInput) {
        announcementConfirmations(filter: $filter, mode: $mode) {
          id
          failedAttempts
        }
      }
    `,
    { filter: { announcementId: [announcementId ?? ""], personId } },
    { skip: announcementId === undefined },
  );
  const counts = useSelector(selectFailedAttempts);
  const isCounted = announcementId === undefined || counts[announcementId] !== undefined;
  const stored = data?.announcementConfirmations?.[0]?.failedAttempts ?? 0;
  useEffect(() => {
    if (!isCounted && !loading) dispatch(setFailedAttempts(stored, announcementId));
  }, [isCounted, loading, stored, announcementId, dispatch]);
  return isCounted;
};
