import { groupBy } from "../../../core/records/groupBy";
import { fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { getDayLabel } from "../../dayLabel";
import type { AlertsHistory_online_Query$data } from "./__generated__/AlertsHistory_online_Query.graphql";

type Edge = NonNullable<
  NonNullable<NonNullable<AlertsHistory_online_Query$data["allScenarioEvents"]>["edges"]>[number]
>;
/** An alert, open or past. */
export type HistoryEvent = NonNullable<Edge["node"]>;

interface Device {
  readonly deviceName: string;
  readonly deviceType: string;
  readonly deviceId: string;
  readonly idLabel: string;
}

/** The sensor or gateway that raised an alert. */
export const getDeviceInfo = ({
  sensorDevice,
  sensorHub,
}: Pick<HistoryEvent, "sensorDevice" | "sensorHub">): Device => {
  if (!sensorHub)
    return {
      deviceName: sensorDevice?.name ?? "",
      deviceType: t("Sensor"),
      deviceId: sensorDevice?.userReadableId ?? "",
      idLabel: t("ID"),
    };
  const { name, macAddress, loRaNodeId } = sensorHub;
  return {
    deviceName: name ?? "",
    deviceType: t("Gateway"),
    deviceId: macAddress || (loRaNodeId ?? ""),
    idLabel: macAddress ? t("Mac Address") : t("Lora Node ID"),
  };
};

interface DaySection<Event> {
  readonly title: string;
  readonly data: readonly Event[];
}

/** Groups alerts by the day on which they began, in the order in which they come. */
export const groupByDay = <Event extends Pick<HistoryEvent, "startTimestamp" | "sensorDevice" | "sensorHub">>(
  events: readonly Event[],
): readonly DaySection<Event>[] => {
  const ofDevices = events.filter(({ sensorDevice, sensorHub }) => sensorDevice || sensorHub);
  const days = groupBy(ofDevices, ({ startTimestamp }) => getDayLabel(startTimestamp));
  return Array.from(days, ([title, data]) => ({ title, data }));
};

/** When an open alert began, or when a past one ended. The end has its date if it wasn't on the day of the start. */
export const getTimeText = ({
  startTimestamp,
  endTimestamp,
}: Pick<HistoryEvent, "startTimestamp" | "endTimestamp">): string => {
  const start = fromSeconds(startTimestamp ?? 0);
  if (endTimestamp == null) return t("Since %{time}", { time: start.format("h:mm A") });
  const end = fromSeconds(endTimestamp);
  return t("Resolved %{time}", { time: end.format(end.isSame(start, "day") ? "h:mm A" : "MMM D, h:mm A") });
};
