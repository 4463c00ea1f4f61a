import { type AppTheme, useAppTheme } from "../../../components";
import { useColor } from "../declarations";

type ColorName = Exclude<keyof AppTheme["colors"], "primaryTheme">;

/**
 * A control for a colour of the theme. It keeps the colour's name, so that the colour follows a change of the theme.
 */
export const useThemeColor = (
  label: string,
  initial: ColorName,
  options: Readonly<Record<string, ColorName>>,
): string => {
  const { colors } = useAppTheme();
  const name = useColor(
    label,
    initial,
    Object.entries(options).map(([option, value]) => ({
      label: option,
      value,
      displayColor: colors[value],
    })),
  );
  return colors[name];
};
