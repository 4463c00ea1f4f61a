import { matchesSearch } from "../../../core/text/search";
import type { KnownSensor } from "../../components/scanning/sensorLabel";

export interface NearbySensor extends KnownSensor {
  readonly readings?: readonly { readonly type?: string | null; readonly value?: number | null }[] | null;
}

const isNumber = (text: string): boolean => !Number.isNaN(Number(text));

/** Looks for digits in the ids, and for anything else in the names. */
export const filterNearby = (sensors: readonly NearbySensor[], searched: string): readonly NearbySensor[] => {
  if (searched === "") return sensors;
  return sensors.filter(({ name, userReadableId }) =>
    isNumber(searched) ? userReadableId?.includes(searched) : matchesSearch(name, searched),
  );
};

/** The signal's strength at the gateways, from 1 to 3. Null when it isn't known. */
export const getSignalStrength = ({ readings }: Pick<NearbySensor, "readings">): 1 | 2 | 3 | null => {
  const value = readings?.find(({ type }) => type === "RSSI")?.value;
  if (value == null) return null;
  if (value >= -70) return 3;
  return value >= -80 ? 2 : 1;
};
