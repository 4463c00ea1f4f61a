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

/** The average of one step: unix seconds, and the value where there is one. */
export type AverageReading = readonly [time: number, value: number | null];

interface Answer {
  readonly results?: { readonly series?: readonly { readonly values?: readonly AverageReading[] }[] };
}

/** Asked for with every range. How far the averages lie apart is told by the granularity. */
const INTERVAL = 721;

/** Only the server has more than the newest reading of a sensor. The device asks for them, whoever is signed in. */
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
