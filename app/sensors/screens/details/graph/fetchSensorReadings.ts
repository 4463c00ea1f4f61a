import { retryEffect } from "../../../../core/async/retry";
import { sensorReadings } from "../../../../core/constants";
import { getState } from "../../../../core/store/bridge";
import { nowInSeconds } from "../../../../core/time";
import { enums } from "../../../../graphql/types/enums";
import { getDeviceAuthorization } from "../../../../http/deviceAuthorization";
import { request } from "../../../../http/endpoint";
import { stringifyQuery } from "../../../../router/queryString";
import { selectLocationId } from "../../../../state/auth/deviceAuth";
import { selectSettings } from "../../../../state/settings/companySettings";
import type { Range } from "./ranges";

export type GraphedReadingType = "TEMPERATURE" | "TEMPERATURE_SIMULATED" | "HUMIDITY" | "BATTERY";

export interface ReadingsRequest {
  /** The id in the database. */
  readonly sensorId: string;
  readonly readingType: GraphedReadingType;
  readonly range: Range;
}

/** The average of one step. The time is in unix seconds, and the value null if the sensor was silent. */
export type AverageReading = readonly [time: number, value: number | null];

interface Answer {
  readonly results?: { readonly series?: readonly { readonly values?: readonly AverageReading[] }[] };
}

/** The server wants this number with every range, although the granularity says how far the averages lie apart. */
const INTERVAL = 721;

/**
 * Asks the server for past readings, since a device stores only the newest. The device asks in its own name, whoever is
 * signed in.
 */
export const fetchSensorReadings = async (
  { sensorId, readingType, range }: ReadingsRequest,
  signal?: AbortSignal,
): Promise<readonly AverageReading[]> => {
  const headers = await getDeviceAuthorization();
  const locationId = await getState(selectLocationId);
  const { timezone } = await getState(selectSettings);
  const to = range.endDate ?? nowInSeconds();
  const query = stringifyQuery(
    {
      from: to - range.duration,
      to,
      interval: INTERVAL,
      locationIds: JSON.stringify([locationId]),
      type: enums.SensorReadingTypeEnum[readingType],
      timezone: timezone ?? "",
      sensorZoneInstanceIds: JSON.stringify([sensorId]),
      granularity: range.granularity,
      aggregators: JSON.stringify(["AVG"]),
    },
    { sort: false },
  );
  const { data } = await retryEffect(() =>
    request<Answer>(
      { method: "get", endpoint: `{domain}${sensorReadings}?${query}` },
      {},
      { headers, signal },
    ),
  );
  return data.results?.series?.[0]?.values ?? [];
};
