import { useEffect, useEffectEvent, useState } from "react";
import type { GraphQLTaggedNode, OperationType } from "relay-runtime";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { type Query, useQuery } from "../../../graphql/client";
import type { GivenVariables } from "../../../graphql/client/useQuery";
import { clock } from "../../../platform/clock";
import { DASHBOARD_POLLING_INTERVAL_SECONDS } from "../../constants";
import { getStartOfMinuteTimestamp } from "../../model/dates";

/**
 * Asks the server for what comes after now: at first, every two minutes, and when somebody comes back. The last answer
 * stays until there is a new one.
 */
export const useDashboardQuery = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  getVariables: (now: number) => GivenVariables<Operation>,
): Query<Operation["response"]> => {
  const [minute, setMinute] = useState<number | null>(getStartOfMinuteTimestamp);
  const variables = getVariables(minute ?? 0);
  const result = useQuery<Operation>(query, variables, { skip: minute === null });

  const poll = useEffectEvent(() => {
    const latestMinute = getStartOfMinuteTimestamp();
    // New variables make a new query by themselves. Some stay the same all day, and then the query has to run again.
    if (isDeepEqual(getVariables(latestMinute), variables)) result.retry();
    else setMinute(latestMinute);
  });
  useEffect(() => {
    const begin = () => setMinute(getStartOfMinuteTimestamp());
    begin();
    const timer = clock.setInterval(() => poll(), DASHBOARD_POLLING_INTERVAL_SECONDS * 1000);
    return () => {
      clock.clearInterval(timer);
      // Forgets the time, or somebody who comes back would first get the answer for when they left.
      setMinute(null);
    };
  }, []);

  const { data, error } = result;
  const [latest, setLatest] = useState(data);
  if (data && !error && data !== latest) setLatest(data);
  return { ...result, data: latest ?? data };
};
