import { useEffect, useState } from "react";
import type { GraphQLTaggedNode, OperationType } from "relay-runtime";
import { type Query, useQuery } from "../../../graphql/client";
import type { GivenVariables } from "../../../graphql/client/useQuery";
import { clock } from "../../../platform/clock";
import { DASHBOARD_POLLING_INTERVAL_SECONDS } from "../../constants";
import { getStartOfMinuteTimestamp } from "../../model/dates";

/**
 * Asks the server for what comes after now: at first, every two minutes, and when somebody comes back. What was there stays
 * until there is a new answer.
 */
export const useDashboardQuery = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  getVariables: (now: number) => GivenVariables<Operation>,
): Query<Operation["response"]> => {
  const [minute, setMinute] = useState<number | null>(getStartOfMinuteTimestamp);
  useEffect(() => {
    const ask = () => setMinute(getStartOfMinuteTimestamp());
    ask();
    const timer = clock.setInterval(ask, DASHBOARD_POLLING_INTERVAL_SECONDS * 1000);
    return () => {
      clock.clearInterval(timer);
      // Whoever comes back is not first answered for the time at which they left.
      setMinute(null);
    };
  }, []);

  const result = useQuery<Operation>(query, getVariables(minute ?? 0), { skip: minute === null });
  const { data, error } = result;
  const [latest, setLatest] = useState(data);
  if (data && !error && data !== latest) setLatest(data);
  return { ...result, data: latest ?? data };
};
