import { useSyncExternalStore } from "react";
import type { StyleProp, TextStyle } from "react-native";
import { Text } from "../../components";
import { fromSeconds, inTextLanguage, nowInSeconds } from "../../core/time";
import { relativeTimeFormat } from "../../core/time/relativeTime";
import { getTextLanguage } from "../../core/translator";
import { clock } from "../../platform/clock";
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

const redraws = new Set<() => void>();
let timer: unknown;

/** One timer redraws all timestamps, and runs only while there are any. */
const onSecond = (redraw: () => void): (() => void) => {
  redraws.add(redraw);
  timer ??= clock.setInterval(() => redraws.forEach((each) => each()), 1000);
  return () => {
    redraws.delete(redraw);
    if (redraws.size > 0 || timer === undefined) return;
    clock.clearInterval(timer);
    timer = undefined;
  };
};

interface Props {
  /** Unix seconds. */
  readonly timestamp: number | null | undefined;
  readonly format?: (timestamp: number) => string;
  readonly style?: StyleProp<TextStyle>;
}

/** How long ago something was, counted on while it is on screen. */
export const LiveTimestamp = ({ timestamp, format = formatTimestamp, style }: Props) => {
  useSyncExternalStore(onSecond, nowInSeconds);
  return <Text style={style}>{timestamp ? format(timestamp) : NO_READING_VALUE}</Text>;
};
