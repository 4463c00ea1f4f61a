import type { StyleProp, TextStyle } from "react-native";
import { Text } from "../../components";
import { useCurrent } from "../../components/useCurrent";
import { fromSeconds, inTextLanguage, nowInSeconds } from "../../core/time";
import { relativeTimeFormat } from "../../core/time/relativeTime";
import { getTextLanguage } from "../../core/translator";
import { NO_READING_VALUE } from "../constants";

/** How long ago a time was, which is in seconds. */
export const formatTimestamp = (timestamp: number | null | undefined): string => {
  if (!timestamp) return NO_READING_VALUE;
  // At least one second, since otherwise the text would count milliseconds.
  const now = Math.max(nowInSeconds(), timestamp + 1);
  // `relativeTimeFormat` joins its two units with an English word.
  return getTextLanguage() === "en"
    ? relativeTimeFormat(timestamp * 1000, "en", now * 1000)
    : inTextLanguage(fromSeconds(timestamp)).from(fromSeconds(now));
};

interface Props {
  /** Unix seconds. */
  readonly timestamp: number | null | undefined;
  readonly format?: (timestamp: number) => string;
  readonly style?: StyleProp<TextStyle>;
}

/** How long ago something was, counted on while it is on screen. */
export const LiveTimestamp = ({ timestamp, format = formatTimestamp, style }: Props) => (
  <Text style={style}>{useCurrent(() => (timestamp ? format(timestamp) : NO_READING_VALUE), 1000)}</Text>
);
