import { graphql } from "react-relay";
import { useCurrent } from "../../../components/useCurrent";
import { now } from "../../../core/time";
import { getConnectionNodes, type Query, usePollingQuery } from "../../../graphql/client";
import type {
  useAlertSchedules_online_Query as Operation,
  useAlertSchedules_online_Query$data as Answer,
} from "./__generated__/useAlertSchedules_online_Query.graphql";
import type { AlertSchedule } from "./schedules";

const query = graphql`
  query useAlertSchedules_online_Query(
    $sensorDeviceId: ID!
    $sensorDeviceIds: [ID!]!
    $includeUpcoming: Boolean!
  ) {
    allSensorAlertDisables(sensorDeviceIds: $sensorDeviceIds, includeUpcoming: $includeUpcoming) {
      edges {
        node {
          id
          startTimestamp
          endTimestamp
          readingTypes
          reason
        }
      }
    }
    sensorDevice(id: $sensorDeviceId) {
      id
      blackouts {
        id
        startTime
        endTime
        daysOfTheWeek
      }
    }
  }
`;

/** Null unless both kinds of schedules were read: a sensor whose alerts are off must not look as if they were on. */
const getSchedules = ({
  allSensorAlertDisables: disables,
  sensorDevice,
}: Answer): readonly AlertSchedule[] | null =>
  disables && sensorDevice?.blackouts
    ? [
        ...getConnectionNodes(disables).map((disable) => ({
          ...disable,
          type: "temporary" as const,
          startTimestamp: disable.startTimestamp ?? 0,
          endTimestamp: disable.endTimestamp ?? 0,
          readingTypes: disable.readingTypes ?? [],
        })),
        ...sensorDevice.blackouts.map((blackout) => ({
          ...blackout,
          type: "repeating" as const,
          startTime: blackout.startTime ?? "",
          endTime: blackout.endTime ?? "",
          daysOfTheWeek: blackout.daysOfTheWeek ?? [],
        })),
      ]
    : null;

const MINUTE = 60_000;

interface AlertSchedules {
  readonly query: Query<Answer>;
  readonly schedules: readonly AlertSchedule[] | null;
}

/** The times at which a sensor's alerts are off: first the temporary ones, then the repeated. */
export const useAlertSchedules = (sensorDeviceId: string, includeUpcoming: boolean): AlertSchedules => {
  const result = usePollingQuery<Operation>(
    query,
    { sensorDeviceId, sensorDeviceIds: [sensorDeviceId], includeUpcoming },
    { intervalSeconds: 180 },
  );
  // Schedules begin and end while somebody looks at them.
  useCurrent(() => now().format("HH:mm"), MINUTE);
  return { query: result, schedules: result.data && getSchedules(result.data) };
};
