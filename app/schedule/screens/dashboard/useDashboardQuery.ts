import { useEffect, useEffectEvent, useState } from "react";
import { getRequest, type GraphQLTaggedNode, type OperationType } from "relay-runtime";
import { useToday } from "../../../components/useToday";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { type Query, SyncSubscriptionRegistry, useQuery } from "../../../graphql/client";
import type { GivenVariables } from "../../../graphql/client/useQuery";
import { getStartOfMinuteTimestamp } from "../../model/dates";

/**
 * Asks the server for what comes after now: at first, whenever the schedule asks again, on a new day, and when somebody
 * comes back. The last answer stays until there is a new one.
 */
export const useDashboardQuery = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  getVariables: (now: number) => GivenVariables<Operation>,
): Query<Operation["response"]> => {
  // Also draws the last answer again, which no longer calls yesterday "today".
  const today = useToday();
  const [minute, setMinute] = useState<number | null>(getStartOfMinuteTimestamp);
  const variables = getVariables(minute ?? 0);
  const result = useQuery<Operation>(query, variables, { skip: minute === null }, null);

  const askAgain = useEffectEvent(() => {
    const latestMinute = getStartOfMinuteTimestamp();
    // New variables make a new query by themselves. Some stay the same all day, and then the query has to run again.
    if (isDeepEqual(getVariables(latestMinute), variables)) result.refresh();
    else setMinute(latestMinute);
  });
  useEffect(() => {
    const begin = () => setMinute(getStartOfMinuteTimestamp());
    begin();
    const { name } = getRequest(query).params;
    const stop = SyncSubscriptionRegistry.subscribe(
      name,
      () => [],
      () => askAgain(),
      true,
    );
    return () => {
      stop();
      // Forgets the time, or somebody who comes back would first get the answer for when they left.
      setMinute(null);
    };
  }, [query, today]);

  const { data, error } = result;
  const [latest, setLatest] = useState(data);
  if (data && !error && data !== latest) setLatest(data);
  return { ...result, data: latest ?? data };
};
