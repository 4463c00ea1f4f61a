/*
 * Draws the icon that belongs to a weather condition and passes the remaining icon props through.
 */
import type { ComponentProps } from "react";
import { Icon } from "../../components";
import { conditionToIconName } from "../weather/keywords";

interface Props extends Omit<ComponentProps<typeof Icon>, "name"> {
  readonly condition: string | undefined;
}

/** Shows nothing if no icon fits the condition. */
export const WeatherIcon = ({ condition, ...icon }: Props) => {
  // An undefined condition is allowed and handed on to the lookup, which decides on the name.
  const name = conditionToIconName(condition);
  return name && <Icon {...icon} name={name} />;
};
