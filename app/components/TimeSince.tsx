import type { ComponentProps } from "react";
import { fromSeconds, inTextLanguage, now } from "../core/time";
import { Text } from "./Text";
import { useCurrent } from "./useCurrent";

const INTERVAL = 10_000;

interface Props extends Omit<ComponentProps<typeof Text>, "children"> {
  /** Unix seconds. */
  readonly timestamp: number;
}

/** How long ago something was, without the word "ago": "2h". Counts on while it is on screen. */
export const TimeSince = ({ timestamp, ...text }: Props) => (
  <Text variant="body2" {...text}>
    {useCurrent(() => inTextLanguage(fromSeconds(timestamp)).from(now(), true), INTERVAL)}
  </Text>
);
