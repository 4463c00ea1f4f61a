/*
 * Maps a time off request to the props of RequestItem, which does the drawing. The status alone
 * determines subtitle, colors and badge, through the helpers in requestStatus, so a change to how
 * a status looks belongs there.
 */
import { useAppTheme } from "../../components";
import { getFullName } from "../../people/display";
import { getTimeOffTimeFrame } from "../timeOff/span";
import type { RequestPerson } from "./MultiUserAvatar";
import { RequestItem } from "./RequestItem";
import {
  getBadgeIconBackgroundColor,
  getBadgeIconName,
  getSubtitleColor,
  getSubtitleForTimeOff,
} from "./requestStatus";

/**
 * Apart from the id everything may be missing or null, and such values are handed on to the
 * helpers and to RequestItem unchecked.
 */
export interface TimeOff {
  readonly id: string;
  readonly status?: string | null;
  readonly submitTimestamp?: number | null;
  readonly startTimestamp?: number | null;
  readonly endTimestamp?: number | null;
  readonly person?: RequestPerson | null;
}

interface Props {
  readonly scheduleAvailability: TimeOff;
  readonly onPress: () => void;
}

/** Somebody's request for time off, for a manager. */
export const TimeoffRow = ({ scheduleAvailability, onPress }: Props) => {
  const theme = useAppTheme();
  const { person, status, submitTimestamp } = scheduleAvailability;
  // RequestItem takes lists of people and time frames; a time off has one of each, so both lists
  // hold a single entry.
  return (
    <RequestItem
      title={getFullName(person)}
      subtitle={getSubtitleForTimeOff(status)}
      subtitleColor={getSubtitleColor(status, theme)}
      timeFrames={[getTimeOffTimeFrame(scheduleAvailability)]}
      submitTimestamp={submitTimestamp}
      requestPersons={[person]}
      badgeIconName={getBadgeIconName(status)}
      badgeIconBackgroundColor={getBadgeIconBackgroundColor(status, theme)}
      onPress={onPress}
    />
  );
};
