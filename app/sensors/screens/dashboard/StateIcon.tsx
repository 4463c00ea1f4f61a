/*
 * Draws the icon of a reading in the look of its state. Critical and warning get a disc and a
 * spoken label, while the other states get a bare icon that differs only in colour.
 */
import { Icon, type IconName, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { ICON_DISC_SIZE, IconDisc } from "./IconDisc";
import type { ShownReading } from "./readings";

interface Props {
  readonly name: IconName;
  readonly state: ShownReading["state"];
}

/** Icons of problems stand on a disc, so that people can tell them apart without colours. */
export const StateIcon = ({ name, state }: Props) => {
  const { colors } = useAppTheme();
  if (state === "critical")
    return <IconDisc name={name} backgroundColor={colors.red500} accessibilityLabel={t("Critical")} />;
  if (state === "warning")
    return <IconDisc name={name} backgroundColor={colors.yellow600} accessibilityLabel={t("Warning")} />;
  const color = state === "stale" ? colors.textMuted : colors.accent;
  // As wide as a disc, so that texts beside icons line up whatever the state.
  return <Icon name={name} color={color} style={{ width: ICON_DISC_SIZE }} />;
};
