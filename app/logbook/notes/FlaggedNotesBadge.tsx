import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import type { BadgeProps } from "../../components/Area";
import { MenuBadge } from "../../components/MenuBadge";
import { useLiveQuery } from "../../graphql/client";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { selectLogbookFilter } from "../state/logbook";
import type { BadgeQuery } from "./__generated__/BadgeQuery.graphql";

/** Counts the logbook's flagged notes, within the range of its filter. */
export const Badge = ({ isSmallDevice }: BadgeProps) => {
  const personId = useSelector(selectAuthedPersonId);
  const [createAfterTimestamp, createBeforeTimestamp] = useSelector(selectLogbookFilter).logbookDateRange;
  const { data } = useLiveQuery<BadgeQuery>(
    graphql`
      query BadgeQuery($filter: NotesFilter!, $mode: ModeInput!) {
        notes(filter: $filter, mode: $mode) {
          id
          createTimestamp
          flagType
        }
      }
    `,
    {
      filter: { createAfterTimestamp, createBeforeTimestamp, flagType: "FLAGGED", isVisibleInLogbook: true },
    },
    { skip: !personId },
  );
  const count = data?.notes?.length ?? 0;
  return count > 0 && <MenuBadge count={count} isSmallDevice={isSmallDevice} />;
};
