import { useEffect, useState } from "react";
import { logSensors } from "../../../../core/logging";
import { type AverageReading, fetchSensorReadings, type ReadingsRequest } from "./fetchSensorReadings";

interface Answer {
  /** Null if they could not be read. */
  readonly readings: readonly AverageReading[] | null;
  readonly request: string;
}

interface SensorReadings {
  /** Null while they are loading, and when they could not be read. */
  readonly readings: readonly AverageReading[] | null;
  readonly isLoading: boolean;
  readonly retry: () => void;
}

/**
 * The readings for the latest request, even if an earlier one is answered last. With a newer reading of the sensor they
 * are requested again, and the present ones stay meanwhile.
 */
export const useSensorReadings = (
  request: ReadingsRequest,
  newestTimestamp: number | null | undefined,
): SensorReadings => {
  const asked = JSON.stringify(request);
  const [answer, setAnswer] = useState<Answer | null>(null);
  const [tries, setTries] = useState(0);
  useEffect(() => {
    const controller = new AbortController();
    const read = async (): Promise<readonly AverageReading[] | null> => {
      try {
        return await fetchSensorReadings(JSON.parse(asked), controller.signal);
      } catch (error) {
        if (!controller.signal.aborted) logSensors.error("SENSOR_READINGS_NOT_READ", error);
        return null;
      }
    };
    void read().then((readings) => {
      if (controller.signal.aborted) return;
      setAnswer((earlier) =>
        readings === null && earlier?.request === asked && earlier.readings
          ? earlier
          : { readings, request: asked },
      );
    });
    return () => controller.abort();
  }, [asked, newestTimestamp, tries]);

  const isLoading = answer?.request !== asked;
  return {
    readings: isLoading ? null : answer.readings,
    isLoading,
    retry() {
      setAnswer(null);
      setTries((count) => count + 1);
    },
  };
};
