import { useEffect, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { graphql } from "react-relay";
import { MenuBadge } from "../../components/MenuBadge";
import { getAlertsCount } from "../../core/sensorAlerts";
import type { State } from "../../core/store/state";
import { ONE_MINUTE_IN_SECONDS, nowInSeconds } from "../../core/time";
import { useLiveQuery } from "../../graphql/client";
import { clock } from "../../platform/clock";
import { selectSharedToken } from "../../state/auth/deviceAuth";
import { selectNotificationCount, updateNotificationCount } from "../../state/notifications";
import type { AlertsBadge_online_Query } from "./__generated__/AlertsBadge_online_Query.graphql";

const SENSORS = "sensors";
const SILENT_AFTER = 30 * ONE_MINUTE_IN_SECONDS;
const getOldestReading = () => nowInSeconds() - SILENT_AFTER;

const selectStoredCount = (state: State): number => selectNotificationCount(state, SENSORS);

/** The number of open alerts. Until the server has answered, it is the number that was stored last. */
export const AlertsBadge = ({ isSmallDevice }: { readonly isSmallDevice: boolean }) => {
  const dispatch = useDispatch();
  const storedCount = useSelector(selectStoredCount);
  const hasToken = useSelector(selectSharedToken) !== null;
  const [lastReadTimeAfter, setLastReadTimeAfter] = useState(getOldestReading);
  // Silent sensors don't count. The badge can stay on screen for weeks, so the limit has to move on.
  useEffect(() => {
    const timer = clock.setInterval(() => setLastReadTimeAfter(getOldestReading()), SILENT_AFTER * 1000);
    return () => clock.clearInterval(timer);
  }, []);
  const { data, loading, error } = useLiveQuery<AlertsBadge_online_Query>(
    graphql`
      query AlertsBadge_online_Query($filter: SensorDeviceFilter, $mode: ModeInput!) {
        sensorDevices(mode: $mode, filter: $filter) {
          id
          isActive
          lastReadTime
          scenarioEvents {
            id
            isActive
            endTimestamp
            scenario {
              id
              isActive
              readingType
            }
          }
        }
        sensorHubs(mode: $mode) {
          id
          isActive
          scenarioEvents {
            id
            isActive
            endTimestamp
            scenario {
              id
              isActive
              readingType
            }
          }
        }
      }
    `,
    { filter: { logicalFilter: { operator: "OR", lastReadTimeAfter, includeUnnamedSensorDevices: false } } },
    { online: true, tables: ["ScenarioEvent"], skip: !hasToken },
  );
  const count = getAlertsCount(data?.sensorDevices) + getAlertsCount(data?.sensorHubs);
  const isAnswered = !loading && !error;

  useEffect(() => {
    if (isAnswered && count !== storedCount) dispatch(updateNotificationCount(SENSORS, count));
  }, [dispatch, isAnswered, count, storedCount]);

  const shown = count || storedCount;
  return shown > 0 && <MenuBadge count={shown} isSmallDevice={isSmallDevice} />;
};
