/*
 * Shows one alert in a drawer, combining the event that the list already holds with a query for
 * what may have changed or wasn't read there. Name, severity and start are drawn at once from the
 * event; the end is taken from the answer when it has one, and the notified people come from the
 * answer alone. A slow or failed query therefore still leaves a useful page.
 */
import { graphql } from "react-relay";
import { Divider, Loader, type PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { useMinute } from "../../../components/useMinute";
import { fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client";
import { getScenarioEventDescription } from "../../alertTexts";
import { DetailsRow, DetailsSection } from "../../components/DetailsSection";
import type { TemperatureScale } from "../../constants";
import { formatDuration } from "../../formatDuration";
import type { AlertDetails_online_Query } from "./__generated__/AlertDetails_online_Query.graphql";
import { getDeviceInfo, type HistoryEvent } from "./historyEvents";
import { NotifiedPeople } from "./NotifiedPeople";
import { SeverityBadge } from "./SeverityBadge";

const query = graphql`
  query AlertDetails_online_Query($id: ID!, $mode: ModeInput!) {
    scenarioEvent(id: $id, mode: $mode) {
      id
      endTimestamp
      notifications {
        id
        method
        person {
          id
          firstName
          lastName
        }
      }
    }
  }
`;

/**
 * Takes seconds, as the server's timestamps are, and not the milliseconds of a JavaScript date.
 */
const formatTime = (time: number): string => fromSeconds(time).format("MMM D, YYYY, h:mm A");

interface Props extends PopupProps {
  /**
   * Comes from the history list, whose query doesn't ask for notifications.
   */
  readonly event: HistoryEvent;
  readonly temperatureScale: TemperatureScale;
}

/** An alert: what raised it, how long it lasted, and who was told. */
export const AlertDetails = ({ event, temperatureScale, open, cancel, requestClose }: Props) => {
  const { data, loading } = useQuery<AlertDetails_online_Query>(query, { id: event.id });
  // Undefined until the answer is there: meanwhile nothing is shown, as "nobody was notified" would be wrong.
  const notifications = data?.scenarioEvent?.notifications;
  const { deviceName, deviceType, deviceId, idLabel } = getDeviceInfo(event);
  const { startTimestamp: start, sensorHub } = event;
  // An alert without an end has a duration that grows with the clock, so the page must be drawn
  // again while it stays open.
  useMinute();
  // The alert may have ended since the list was read.
  const end = data?.scenarioEvent?.endTimestamp ?? event.endTimestamp;
  // The newer end is laid over the event, so that the title agrees with the "Resolved" row.
  // Passing `event` alone could describe an alert as open that the row below shows as over.
  const description = getScenarioEventDescription({
    isGateway: sensorHub != null,
    scenarioEvent: { ...event, endTimestamp: end },
    temperatureScale,
  });
  // An empty list of notifications is truthy and reaches `NotifiedPeople`, which then says that
  // nobody was notified. An undefined one gives the loader while loading, and nothing at all after
  // a failure.
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.BackButton title={deviceName} onClose={requestClose} />
      <Divider />
      <Drawer.Content>
        <DetailsSection title={description.medium}>
          <DetailsRow label={t("Severity")}>
            <SeverityBadge event={event} />
          </DetailsRow>
          <DetailsRow label={t("Started")}>{start ? formatTime(start) : t("Unknown")}</DetailsRow>
          <DetailsRow label={t("Resolved")}>{end ? formatTime(end) : t("Not yet")}</DetailsRow>
          <DetailsRow label={t("Duration")}>{formatDuration({ start, end })}</DetailsRow>
        </DetailsSection>
        <DetailsSection title={deviceType}>
          <DetailsRow label={t("Name")}>{deviceName}</DetailsRow>
          <DetailsRow label={idLabel}>{deviceId}</DetailsRow>
        </DetailsSection>
        {notifications ? (
          <NotifiedPeople notifications={notifications} />
        ) : (
          loading && <Loader delay={300} size="small" />
        )}
      </Drawer.Content>
    </Drawer>
  );
};
