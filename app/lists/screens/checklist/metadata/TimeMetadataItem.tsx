import type { IconName } from "../../../../components";
import { MetadataItem } from "../../../../components/MetadataItem";
import { useCurrent } from "../../../../components/useCurrent";
import { useMetadataToast } from "../../../../components/useMetadataToast";
import { getRelativeDate, getToastMessage } from "../../../components/listTimes";

/** Milliseconds. Updated every second, so that nobody believes there is more time left than there is. */
const INTERVAL = 1000;

interface Props {
  readonly icon: IconName;
  readonly headline: string;
  readonly timestamp?: number | null;
  readonly toastId: string;
  /** Text before the whole date; the headline by default. */
  readonly toastLabel?: string;
}

/** Shows how far off a time of the list is. A press shows the date. Draws nothing without a time. */
export const TimeMetadataItem = ({ icon, headline, timestamp, toastId, toastLabel = headline }: Props) => {
  const showToast = useMetadataToast();
  const value = useCurrent(() => getRelativeDate(timestamp), INTERVAL);
  if (timestamp == null) return null;
  return (
    <MetadataItem
      icon={icon}
      headline={headline}
      value={value}
      onPress={showToast(toastId, getToastMessage(toastLabel, timestamp))}
    />
  );
};
