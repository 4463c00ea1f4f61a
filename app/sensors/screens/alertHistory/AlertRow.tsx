/*
 * Draws one line of the alert history: the device's name, what happened and when, with an icon on
 * the left and the severity on the right. It holds no state and leaves it to `onPress` what a
 * press does.
 */
import { Divider, ListItem } from "../../../components";
import { getScenarioEventDescription } from "../../alertTexts";
import { AlertIcon } from "../../components/AlertIcon";
import type { TemperatureScale } from "../../constants";
import { getDeviceInfo, getTimeText, type HistoryEvent } from "./historyEvents";
import { SeverityBadge } from "./SeverityBadge";

interface Props {
  readonly event: HistoryEvent;
  readonly temperatureScale: TemperatureScale;
  readonly onPress: () => void;
}

/** An alert in the history. Those that are over are muted. */
export const AlertRow = ({ event, temperatureScale, onPress }: Props) => {
  const { alertType, readingType, endTimestamp } = event;
  // The same test as in `getDeviceInfo`, so the icon and the description speak of the same device
  // as the title. `!= null` covers undefined as well.
  const isGateway = event.sensorHub != null;
  const description = getScenarioEventDescription({ isGateway, scenarioEvent: event, temperatureScale });
  return (
    <>
      <ListItem
        title={getDeviceInfo(event).deviceName}
        description={`${description.long}\n${getTimeText(event)}`}
        descriptionNumberOfLines={0}
        left={
          <AlertIcon
            readingType={readingType}
            alertType={alertType}
            isGateway={isGateway}
            isMuted={endTimestamp != null}
            isBare={event.scenario?.isSystemAlert === true}
          />
        }
        right={<SeverityBadge event={event} />}
        onPress={onPress}
      />
      <Divider />
    </>
  );
};
